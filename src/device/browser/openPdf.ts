export function openPdf(content: Blob): void {
  const url = URL.createObjectURL(new Blob([content], { type: 'application/pdf' }));
  window.open(url, '_blank');
  // The new tab reads it while it loads.
  setTimeout(() => URL.revokeObjectURL(url), 60_000);
}
