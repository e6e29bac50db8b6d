import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

const linkStyle = { ...typography.meta, textDecorationLine: 'underline' } as const;

/** Shared styles of the login and registration pages, and of the pages that lead to them. */
export const LoginScreenStyles = StyleSheet.create({
  loyaltyLogo: { alignSelf: 'center' },
  setting: { position: 'absolute', right: 12 },
  title: { ...typography.header2, marginHorizontal: 30 },
  form: { marginHorizontal: 30 },
  socialButton: {
    alignSelf: 'center',
    width: 328,
    maxWidth: '100%',
    minHeight: 48,
    marginBottom: 22,
    backgroundColor: palette.transparent,
    borderWidth: 1,
    borderColor: palette.black,
  },
  socialButtonText: { ...typography.metaBold, fontSize: 12, letterSpacing: 1, textTransform: 'uppercase' },
  socialButtonIcon: { width: 20, height: 20 },
  submitButton: { marginVertical: 30 },
  formNotice: { ...typography.formNotice, textAlign: 'center' },
  privacyText: { ...typography.meta, textAlign: 'center' },
  privacyLink: linkStyle,
  error: { ...typography.meta, color: palette.red },
  forgotPassword: { ...linkStyle, textAlign: 'right' },
  hide: { display: 'none' },
  or: { ...typography.meta, textAlign: 'center' },
  joinButton: { marginTop: 32 },
});

/** @public For login pages of Europe that need their own styles. At the moment, they are the same. */
export const LoginScreenStylesVKE = LoginScreenStyles;
