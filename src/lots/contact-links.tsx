/*
 * Renders up to two icon links, one to call and one to write. A missing or empty value leaves out
 * its link. The links hold just an icon, so the number or address serves as their accessible name.
 */
import { mailAddress, phoneAddress } from '#platform/address';
import { VantorelIcon } from '#theme/basics/icon';
import styles from './contact-links.module.css';

/** Calls or writes to somebody, as far as they can be reached. */
export function ContactLinks({ phone, email }: { phone: string | undefined; email: string | undefined }) {
  return (
    <>
      {phone && (
        <a className={styles.button} href={phoneAddress(phone)} aria-label={phone}>
          <VantorelIcon icon="phone" size={20} />
        </a>
      )}
      {email && (
        <a className={styles.button} href={mailAddress(email)} aria-label={email}>
          <VantorelIcon icon="email" size={20} />
        </a>
      )}
    </>
  );
}
