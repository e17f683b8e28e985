/** Reads the URL as it is written: to the router a bare `reset` looks like `reset=`, which is no reset. */
export function isResetLink(url: string): boolean {
  return /[?&]reset($|&|=[^&])/.test(url);
}

/** What is wrong with a new password; empty when nothing is. */
export function passwordProblem(password: string, repeated: string): string {
  if (password.length < 6) return 'Password must be at least 6 characters';
  return password === repeated ? '' : 'The passwords do not match';
}
