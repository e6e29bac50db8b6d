import type { ComponentProps } from 'react';
import { StyleSheet, TextInput, View } from '@/platform/ui';
import { FormWrapper } from '@/ui/forms';

type Props = ComponentProps<typeof FormWrapper> & {
  /**
   * The member's e-mail address, for forms that do not ask for it. Password managers save the password under this name.
   */
  username?: string;
};

/**
 * A form with a password. Browsers fill in passwords form by form: without a form of its own, these fields would be
 * mixed up with those of the screens below.
 */
export const AccountForm = ({ username, ...form }: Props) => (
  <View role="form" style={styles.form}>
    {username && <TextInput value={username} autoComplete="username" editable={false} style={styles.hidden} />}
    <FormWrapper {...form} />
  </View>
);

const styles = StyleSheet.create({ form: { flex: 1 }, hidden: { display: 'none' } });
