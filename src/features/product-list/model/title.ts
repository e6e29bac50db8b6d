export const removeCount = (title: string) => title.replace(/ \(.*?\)/, '');

/** With a count of 7, "Jeans" and "Jeans (120)" both give "Jeans (7)". */
export const formatTitleWithCount = (title: string, count: number) => `${removeCount(title)} (${count})`;
