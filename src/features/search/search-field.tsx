import { type MouseEvent, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useTexts } from '#l10n/s';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { colors } from '#theme/colors';
import { FormTextField } from '#theme/controls/form-text-field';
import { recentSearchNotifierProvider } from './recent-searches';
import type { Search } from './search';
import styles from './search-field.module.css';

interface Props {
  search: Search;
  ref?: Ref<HTMLInputElement>;
  height: number;
  /** Remembers what is submitted. */
  recordsSearches?: boolean;
  hintText?: string;
  /** Otherwise it is an icon that grows when it is tapped. */
  initiallyExpanded?: boolean;
  keepFocusOnTapOutside?: boolean;
}

/** Shows the text of a search and changes it; what is picked from a list appears here too. */
export function SearchAppBarTextField(props: Props) {
  const { search, ref, height, recordsSearches, hintText, initiallyExpanded = false } = props;
  const s = useTexts();
  const container = useContainer();
  const input = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => input.current!, []);
  const text = useWatch(search, ({ currentTyping }) => currentTyping) ?? '';
  const [isExpanded, setIsExpanded] = useState(initiallyExpanded || text !== '');
  const [hasFocus, setHasFocus] = useState(false);
  const notifier = () => container.read(search.notifier);

  const submit = (submitted: string) => {
    notifier().updateQueryWithCurrentTyping();
    if (submitted && recordsSearches) {
      void container.read(recentSearchNotifierProvider.notifier).addRecentSearch(submitted);
    }
  };
  const followFocus = (focused: boolean) => {
    setHasFocus(focused);
    notifier().setIsTyping(focused);
    // What was suggested last may belong to another text.
    if (focused) notifier().getSuggestedSearch(text);
  };
  const expand = () => {
    if (isExpanded) return;
    flushSync(() => setIsExpanded(true));
    // Still within the tap, or some phones keep their keyboard closed.
    input.current!.focus();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the field in it takes the keyboard
    // biome-ignore lint/a11y/useKeyWithClickEvents: the field in it takes the keyboard
    <div
      className={styles.field}
      data-compact={!isExpanded || undefined}
      style={{ height }}
      onClick={expand}
      onMouseDown={keepFocus}
    >
      <FormTextField
        ref={input}
        value={text}
        enabled={isExpanded}
        hint={hintText}
        aria-label={hintText ?? s.search}
        keyboardType="search"
        textInputAction="search"
        maxLength={255}
        contentPadding={`${(height - 20) / 2}px 8px`}
        keepFocusOnTapOutside={props.keepFocusOnTapOutside}
        prefixIcon={<VantorelIcon icon="magnifyingGlass" size={18} color={colors.grey200} />}
        suffixIcon={text && hasFocus ? <VantorelIcon icon="cross" size={16} /> : undefined}
        suffixLabel={s.close}
        onSuffixTap={() => notifier().typeQuery('')}
        onChanged={(typed) => notifier().typeQuery(typed)}
        onFieldSubmitted={submit}
        onFocusChanged={followFocus}
      />
    </div>
  );
}

/** For what is tapped while the user types: the field would lose its focus, and the list go, before the tap counts. */
export function keepFocus(event: MouseEvent) {
  if (!(event.target as Element).closest('input')) event.preventDefault();
}
