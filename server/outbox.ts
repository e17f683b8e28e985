export interface Sent {
  kind: 'e-mail' | 'text' | 'push';
  to: string;
  text: string;
  /** Where an e-mail lies as a file that a mail program opens. */
  file?: string;
}

/** Nothing leaves this machine: what would have been sent is shown, and kept for the tests to read. */
export class Outbox {
  readonly sent: Sent[] = [];

  constructor(private readonly print: (line: string) => void) {}

  send(message: Sent) {
    this.sent.push(message);
    this.print(`[${message.kind} to ${message.to}] ${message.text}`);
    if (message.file) this.print(`  saved as ${message.file}`);
  }
}
