/*
 * Gives each legal or help document its own page component.
 */
import { PdfPage } from '#theme/pages/pdf-page';

export const TermsPage = () => <PdfPage type="cgu" />;
export const PrivacyPage = () => <PdfPage type="privacy" />;
export const FaqPage = () => <PdfPage type="faq" />;
