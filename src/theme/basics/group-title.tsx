/*
 * Shows a group's title as a coloured chip. Both colours come from the caller, who must pick a
 * pair that can be read together.
 */
import look from './group-title.module.css';
import { VantorelLabel } from './label';

export interface GroupTitleProps {
  title: string;
  backgroundColor: string;
  textColor: string;
}

export function GroupTitle({ title, backgroundColor, textColor }: GroupTitleProps) {
  return (
    <div className={look.chip} style={{ background: backgroundColor }}>
      <VantorelLabel size="paragraph600" medium text={title} color={textColor} />
    </div>
  );
}
