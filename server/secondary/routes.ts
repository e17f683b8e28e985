import type { FastifyInstance } from 'fastify';
import phoneRules from 'intl-tel-input/utils';
import { detect, translate, type Language } from './words.ts';

const targets: Record<string, Language> = { toEnglish: 'en', toSpanish: 'es', toFrench: 'fr' };

interface TranslationRequest {
  Text: string;
  SourceLanguageCode?: string | null;
}

/** The service's second host: translation and phone numbers, without a sign-in. */
export function secondaryRoutes(app: FastifyInstance) {
  for (const [path, to] of Object.entries(targets)) {
    app.post(`/secondary/Translate/${path}`, (request) => {
      const { Text, SourceLanguageCode } = request.body as TranslationRequest;
      const from = (SourceLanguageCode?.slice(0, 2) as Language | undefined) ?? detect(Text)[0].LanguageCode;
      return { message: translate(Text, from, to) };
    });
  }

  app.post('/secondary/Comprehend/detectLanguage', (request) =>
    detect((request.body as TranslationRequest).Text),
  );

  // In the place of the outside service that knows whether an e-mail address exists.
  app.post('/secondary/api/public/v1/fullverify', (request) => {
    const { email } = request.body as { email: string };
    const exists = /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(email) && !email.includes('invalid');
    return { email: { status: exists ? 'valid' : 'invalid' } };
  });

  app.post('/secondary/Communicate/validatePhone', (request) => {
    const { phoneNumber, isoCountryCode } = request.body as { phoneNumber: string; isoCountryCode: string };
    return validatePhone(phoneNumber, isoCountryCode);
  });
}

/** By the last digit: 9 is no number, 8 a landline, 7 an internet line, all others are mobiles. */
function validatePhone(phoneNumber: string, country: string) {
  const digits = phoneNumber.replace(/\D/g, '');
  const types: Record<string, string> = { 9: 'INVALID', 8: 'LANDLINE', 7: 'VOIP' };
  return {
    PhoneType: digits.length < 8 ? 'INVALID' : (types[digits.at(-1)!] ?? 'MOBILE'),
    Carrier: 'Stand-in Telecom',
    CleansedPhoneNumberNational: phoneRules.getCoreNumber(`+${digits}`, country) || digits.slice(-10),
  };
}
