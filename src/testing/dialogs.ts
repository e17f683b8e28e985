// The first dialog fetches its code, which takes a while on a busy machine.
const patience = { timeout: 20_000 };

/** Waits for the topmost dialog, which must hold the text. */
export function shownDialog(text: string): Promise<HTMLElement> {
  return vi.waitFor(() => {
    const dialog = [...document.querySelectorAll<HTMLElement>('.svDialog')].at(-1);
    if (!dialog?.textContent?.includes(text)) throw new Error(`No dialog says "${text}"`);
    return dialog;
  }, patience);
}

/** Taps a button of the topmost dialog and waits until the dialog is gone. */
export async function press(label: string): Promise<void> {
  const dialogs = [...document.querySelectorAll<HTMLElement>('.svDialog')];
  const buttons = [...(dialogs.at(-1)?.querySelectorAll('button') ?? [])];
  const button = buttons.find((each) => each.textContent?.trim() === label);
  if (!button) throw new Error(`No button "${label}"`);
  button.click();
  await vi.waitFor(() => {
    if (document.querySelectorAll('.svDialog').length >= dialogs.length) throw new Error('Still open');
  }, patience);
}
