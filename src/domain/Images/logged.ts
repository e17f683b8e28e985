/** For a `catch`: logs the failure and passes it on. */
export function logged(line: string): (error: unknown) => never {
  return (error) => {
    console.warn(line, error);
    throw error;
  };
}
