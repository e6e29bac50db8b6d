import type { ComponentProps } from 'react';
import { StyleSheet, TextInput, View } from '@/platform/ui';
import { FormWrapper } from '@/ui/forms';

type Props = ComponentProps<typeof FormWrapper> & {
  /**
   * The member's e-mail address, if the form does not ask for it. Password managers save the new password for this
   * address.
   */
  username?: string;
};

/**
 * A form for personal data. It has its own DOM element, because browsers would otherwise mix up its fields with those
 * of the screens below it.
 */
export const AccountForm = ({ username, ...form }: Props) => (
  <View role="form" style={styles.form}>
    {username && <TextInput value={username} autoComplete="username" editable={false} style={styles.hidden} />}
    <FormWrapper {...form} />
  </View>
);

const styles = StyleSheet.create({ form: { flex: 1 }, hidden: { display: 'none' } });
