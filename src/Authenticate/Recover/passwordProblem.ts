/** What is wrong with a new password; empty when nothing is. */
export function passwordProblem(password: string, confirmation: string): string {
  if (password.length < 6) return 'Must be at least 6 characters';
  return password === confirmation ? '' : 'Passwords do not match';
}
