/*
 * Opens dialogs, sheets, the claim scanner and growls from buttons. Where an answer matters, the
 * opener's promise is passed on to told, which shows the answer in a growl. Lines is the shared
 * content of the long dialog and of two sheets, and hands its answer back through the close
 * function it is given. One list of items feeds both the list dialog and the actions sheet.
 */
import { ScrollView } from 'react-native';
import { showClaimScanner } from '@/content/claim/showClaimScanner';
import { openStyleGuidePagesPage } from '@/pages/developer';
import { AppButton } from '@/ui/button/AppButton';
import { showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { type CloseModal, showAppDialog } from '@/ui/dialogs/showAppDialog';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { showListDialog } from '@/ui/dialogs/showListDialog';
import { showAppSheet, showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { GuideRow, GuideSection } from './GuideSection';

/**
 * Takes its arguments in two steps so that told('Sheet') can be handed straight to then. The
 * answer 'chosen' reads "Sheet: chosen", while null or undefined reads "Sheet: dismissed". Because
 * of ?? in place of ||, an answer of false is still shown as "Answer: false".
 */
const told = (what: string) => (answer: unknown) =>
  showGrowlSnackbar('success', { message: `${what}: ${answer ?? 'dismissed'}` });

/**
 * The forty texts are distinct, which lets Lines use each one as its own React key.
 */
const lines = Array.from({ length: 40 }, (_, i) => `Line ${i + 1}`);

/**
 * Fits each opener that passes a close function with an optional string. "Choose" ends the overlay
 * with a result; "Open a page" does not call close, so a page can be opened while the overlay is
 * still there.
 */
const Lines = ({ close }: { close: (result?: string) => void }) => (
  <ScrollView contentContainerStyle={{ padding: space.md, gap: space.md }}>
    <AppButton label="Open a page" onPress={() => void openStyleGuidePagesPage(1)} />
    <AppButton label="Choose" variant="solid" onPress={() => close('chosen')} />
    {lines.map((line) => (
      <AppText key={line}>{line}</AppText>
    ))}
  </ScrollView>
);

/**
 * The entries treat their overlay differently: Share closes it through the function it receives,
 * while the other two ignore that function and open something further. The const assertion keeps
 * the icon names as literal types; without it they would widen to string.
 */
const items = [
  { icon: 'share-airplane', label: 'Share', onTap: (close: CloseModal<void>) => close() },
  {
    icon: 'edit',
    label: 'Edit Post',
    showChevron: true,
    // The void operator drops the promise, so the handler returns nothing and nobody waits for the
    // page to close.
    onTap: () => void openStyleGuidePagesPage(1),
  },
  { icon: 'remove', label: 'Remove Post', onTap: () => void showConfirmDialog() },
] as const;

/**
 * Handlers with void ignore the outcome, and those with then report it. The scanner works another
 * way: it takes an async callback that receives the code, so told is called there with its label
 * and the code in one go.
 */
export const OverlaysPage = () => (
  <>
    <GuideSection title="Dialogs">
      <GuideRow>
        <AppButton
          label="Confirm"
          variant="outline"
          onPress={() =>
            showConfirmDialog({
              message: 'Are you sure you want to discard your unsaved changes?',
            }).then(told('Answer'))
          }
        />
        <AppButton
          label="List"
          variant="outline"
          onPress={() => void showListDialog(items, 'Moderate for Pixel Pals')}
        />
        <AppButton
          label="Long dialog"
          variant="outline"
          onPress={() =>
            showAppDialog<string>((close) => <Lines close={close} />).then(told('Dialog'))
          }
        />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Scanner">
      <GuideRow>
        <AppButton
          label="Scan a claim code"
          variant="outline"
          onPress={() => void showClaimScanner(async (code) => told('Code')(code))}
        />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Sheets">
      <GuideRow>
        <AppButton
          label="Actions"
          variant="outline"
          onPress={() => void showActionItemsSheet(items)}
        />
        <AppButton
          label="Sheet"
          variant="outline"
          onPress={() =>
            showScrollableSheet<string>('lines', (close) => <Lines close={close} />).then(
              told('Sheet'),
            )
          }
        />
        <AppButton
          label="Details"
          variant="outline"
          onPress={() =>
            showAppSheet<string>('details', (close) => <Lines close={close} />).then(
              told('Details'),
            )
          }
        />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Growls">
      <GuideRow>
        <AppButton label="Success" variant="outline" onPress={() => showGrowlSnackbar('success')} />
        <AppButton label="Error" variant="outline" onPress={() => showGrowlSnackbar('error')} />
        <AppButton
          label="With an action"
          variant="outline"
          onPress={() =>
            showGrowlSnackbar('success', {
              message: 'Your post is out there. Tap to see it.',
              // Runs when the growl itself is tapped. The two growls before it pass no options at
              // all.
              onTap: () => void openStyleGuidePagesPage(1),
            })
          }
        />
      </GuideRow>
    </GuideSection>
  </>
);
