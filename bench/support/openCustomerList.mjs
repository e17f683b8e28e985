// Signs in and opens the drop-down of all customers, for a scroll bench that takes such a module. What scrolls
// is `[role=listbox]`. With OFFLINE=1 the list comes from the phone's own database.
export default async function openCustomerList(page) {
  const goTo = (address) => page.evaluate((address) => (location.hash = address), address);
  const openList = async () => {
    await goTo('/member/customers');
    await page.getByText('Select Existing').click();
    await page.getByRole('option').first().waitFor();
  };

  await goTo('/login?app=Y');
  await page.getByLabel('Username').fill('master');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Password', { exact: true }).fill('clean123');
  await page.keyboard.press('Enter');
  await page.locator('sv-home').waitFor();
  await page.locator('.syncModal').waitFor({ state: 'detached' });
  if (process.env.OFFLINE) {
    // A phone carries the screen's code; this browser fetches it with the prospects, who share the screen.
    await goTo('/member/prospects');
    await page.getByText('Select Existing').waitFor();
    await page.context().setOffline(true);
    await goTo('/member/home');
    await page.locator('sv-home').waitFor();
  }
  await openList();
}
