/**
 * Some controls take what was typed only when they lose the focus, such as the e-mail chips,
 * and iPhones don't move the focus to a button.
 */
export function endTyping(): void {
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur();
}
