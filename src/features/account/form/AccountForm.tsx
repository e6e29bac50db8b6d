import type { ComponentProps } from 'react';
import { StyleSheet, TextInput, View } from '@/platform/ui';
import { FormWrapper } from '@/ui/forms';

type Props = ComponentProps<typeof FormWrapper> & {
  /** Whose password it is, where the form does not ask: password managers keep it under that name. */
  username?: string;
};

/**
 * A form with somebody's credentials. Browsers offer and keep passwords form by form: without a form of its own it
 * would be one with those on the screens below.
 */
export const AccountForm = ({ username, ...form }: Props) => (
  <View role="form" style={styles.form}>
    {username && <TextInput value={username} autoComplete="username" editable={false} style={styles.hidden} />}
    <FormWrapper {...form} />
  </View>
);

const styles = StyleSheet.create({ form: { flex: 1 }, hidden: { display: 'none' } });
