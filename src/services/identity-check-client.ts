import client from '@sumsub/websdk';
import type { LaunchIdentityCheck } from './identity-check';

export const launch: LaunchIdentityCheck = (element, check) => {
  // Handing in papers also closes the check, and onSubmitted runs before onClosed.
  const finish = () => {
    check.onSubmitted();
    check.onClosed();
  };
  const builder = client.init(check.accessToken, check.renewToken);
  const host: string | undefined = import.meta.env.VITE_IDENTITY_ORIGIN;
  // The package compares it with the origin of what it hears.
  if (host) builder.withBaseUrl(host.replace(/\/+$/, ''));
  const page = builder
    .withConf({ lang: check.language })
    .withOptions({ addViewportTag: false, adaptIframeHeight: true })
    .on('idCheck.onApplicantSubmitted', finish)
    .on('idCheck.onApplicantResubmitted', finish)
    .build();
  page.launch(element);
  return () => page.destroy();
};
