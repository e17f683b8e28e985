/** The picture that index.html shows until the first screen is there. */
const picture = () => document.getElementById('svStart');

export function removeStartPicture(): void {
  picture()?.remove();
}

/** The first screen could not be loaded: without this the user would look at the picture for good. */
export function offerNewStart(): void {
  const start = picture();
  if (!start) return;
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = 'Try again';
  button.addEventListener('click', () => location.reload());
  start.replaceChildren('Sparvik could not start.', button);
  start.setAttribute('role', 'alert');
}
