export function openPdf(content: Blob): void {
  const address = URL.createObjectURL(new Blob([content], { type: 'application/pdf' }));
  window.open(address, '_blank');
  // The new tab reads it while it loads.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
