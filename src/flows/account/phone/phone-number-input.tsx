/*
 * Renders a field for a mobile number beside a button for its region, which opens a bottom sheet
 * with a searchable list. Typing and choosing a region both go through `read`, which parses the
 * text, keeps the reading in local state and hands the number and its validity to the caller. The
 * initial value counts at the first render only; a later change of that prop does not move the
 * field.
 */
import type { CountryCode } from 'libphonenumber-js/min';
import { useMemo, useState } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { deviceLanguage, localeName } from '#platform/languages';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { FormTextField } from '#theme/controls/form-text-field';
import { searchText } from '#theme/filters/text-search';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import {
  dialCodeOf,
  type PhoneNumber,
  phoneFormatter,
  readPhoneNumber,
  regionOf,
  regions,
} from './phone-number';
import styles from './phone-number-input.module.css';

interface Props {
  initialValue: PhoneNumber | undefined;
  onChanged: (value: PhoneNumber, isValid: boolean) => void;
}

/** A mobile number and the region that it is from. */
export function PhoneNumberInput({ initialValue, onChanged }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const [{ region, text, isValid }, setReading] = useState(() => {
    const stored = initialValue?.phoneNumber;
    // The region stored with the number goes before that of the device. Either is only a fallback:
    // a stored "+41791234567" names CH itself and shows as "079 123 45 67".
    const own = (initialValue?.isoCode as CountryCode | undefined) ?? regionOf(localeName());
    return readPhoneNumber(stored ?? '', own);
  });
  // A number is invalid until its last digits are in, so the error waits until the focus has left
  // the field.
  const [isTyping, setTyping] = useState(false);

  const read = (typed: string, chosen: CountryCode) => {
    const reading = readPhoneNumber(typed, chosen);
    // Browsers fill in the whole number: the region then has a place of its own.
    const isWhole = reading.isValid && /^(\+|00)/.test(typed);
    // Rewriting each keystroke in national form would fight with the user's editing, so text stays
    // as typed until it is a valid international number.
    setReading(isWhole ? reading : { ...reading, text: typed });
    onChanged(reading.number, reading.isValid);
  };

  const chooseRegion = async () => {
    const chosen = await VantorelBottomSheet.show<CountryCode>(navigator, {
      title: (texts) => texts.country,
      shrinkWrap: false,
      builder: () => <RegionList />,
    });
    // A sheet closed without a choice changes nothing. Otherwise the same text is read anew, as
    // its meaning hangs on the region: "612" is +33612 under FR only.
    if (chosen) read(text, chosen);
  };

  const code = `${region} ${dialCodeOf(region)}`;
  return (
    <div className={styles.input}>
      <Tap
        className={styles.region}
        aria-label={`${code}, ${s.country}: ${regionNames().of(region)}`}
        onTap={() => void chooseRegion()}
      >
        <VantorelLabel size="paragraph500" text={code} />
        <VantorelIcon icon="arrowDown" size={16} />
      </Tap>
      <FormTextField
        value={text}
        label={s.phoneNumberVerificationHeader}
        keyboardType="phone"
        textInputAction="done"
        autofillHints={['telephoneNumber']}
        inputFormatters={[phoneFormatter(region)]}
        error={text && !isValid && !isTyping ? s.errorBadFormat : undefined}
        onFocusChanged={setTyping}
        onChanged={(typed) => read(typed, region)}
      />
    </div>
  );
}

const regionNames = () => new Intl.DisplayNames(deviceLanguage(), { type: 'region' });

function RegionList() {
  const s = useTexts();
  const navigator = useNavigator();
  // Closing this layer with a region is what resolves the `show` that `chooseRegion` awaits.
  const { id } = useLayer();
  const [query, setQuery] = useState('');
  const named = useMemo(() => {
    const names = regionNames();
    return regions.map((region) => ({ region, name: names.of(region)!, code: dialCodeOf(region) }));
  }, []);
  return (
    <div className={styles.list}>
      <FormTextField
        value={query}
        hint={s.search}
        keyboardType="search"
        prefixIcon={<VantorelIcon icon="magnifyingGlass" color={colors.grey200} />}
        onChanged={setQuery}
      />
      <div className={styles.regions}>
        {named
          .filter(({ name, code }) => searchText(`${name} ${code}`, query))
          .map(({ region, name, code }) => (
            <Tap key={region} className={styles.row} onTap={() => navigator.close(id, region)}>
              <VantorelLabel size="paragraph500" text={name} />
              <VantorelLabel size="paragraph500" color={colors.grey200} text={code} />
            </Tap>
          ))}
      </div>
    </div>
  );
}
