import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { MoreOptionsButton } from './MoreOptionsButton';

interface RemoveMenuProps {
  label: string;
  question: string;
  onRemove: () => void;
}

/** In the bar of a page that edits one thing: does away with it, once that was confirmed. */
export function RemoveMenu({ label, question, onRemove }: RemoveMenuProps) {
  const ask = async () => {
    if (await showConfirmDialog({ type: 'yes', message: question })) onRemove();
  };
  const open = () =>
    showActionItemsSheet(closingFirst([{ label, icon: 'trash-can', onTap: () => void ask() }]));
  return <MoreOptionsButton onPress={() => void open()} />;
}
