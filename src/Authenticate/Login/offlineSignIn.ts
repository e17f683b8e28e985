import type { Credential } from '@/common/Account/storedCredential';

export interface KeptSignIn extends Credential {
  /** Of the last sign-in; without one there is nothing to work with. Whether it has expired shows with a signal. */
  token: string | undefined;
}

export type OfflineAnswer = 'accepted' | 'needsConnection' | 'refused';

/** Without a connection the phone itself compares what was typed with what the last sign-in left. */
export function checkOffline(typed: Credential, kept: KeptSignIn): OfflineAnswer {
  if (!kept.token) return 'needsConnection';
  const matches = typed.username === kept.username && typed.password === kept.password;
  return matches && typed.username && typed.password ? 'accepted' : 'refused';
}
