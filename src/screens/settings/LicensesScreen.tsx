import { StyleSheet, View } from 'react-native';
import { licensedWorks, licenseTexts } from '@/ui/assets/licenses';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { PageFrame } from '@/ui/layout/PageFrame';
import { ListRow } from '@/ui/lists/ListRow';
import { PagedRows, PagedScrollView } from '@/ui/lists/PagedScrollView';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

type Work = (typeof licensedWorks)[number];

/** Everybody whose work is in the app, and what they ask for it. */
export const LicensesScreen = () => (
  <PageFrame title="Open Source Licenses">
    <PagedRows
      rows={licensedWorks}
      keyOf={({ name }) => name}
      renderRow={(work) => (
        <View>
          <ListRow label={work.name} showChevron onPress={() => void openLicense(work)} />
        </View>
      )}
    />
  </PageFrame>
);

/** Their lines were broken for wide screens; lists and copyright lines stay as they are. */
const flowing = (text: string) =>
  text.replace(/(\S)[ \t]*\n(?![ \t]*(?:\n|[-*=(\d]|Copyright))[ \t]*/g, '$1 ');

const openLicense = ({ name, license, text }: Work) =>
  showAppSheet('license', () => (
    <>
      <SheetTitleBar title={name} />
      <PagedScrollView>
        <View style={styles.text}>
          <AppText variant="titleMedium">{license}</AppText>
          <AppText>{flowing(licenseTexts[text] ?? '')}</AppText>
        </View>
      </PagedScrollView>
    </>
  ));

const styles = StyleSheet.create({
  text: { paddingHorizontal: space.md, paddingBottom: space.lg, gap: space.md },
});
