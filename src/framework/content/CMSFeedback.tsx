import { type ReactNode, useRef, useState } from 'react';
import { KLNetwork } from '@/core/network';
import { env } from '@/env';
import { translationKeys, useTr } from '@/i18n';
import {
  KeyboardAvoidingArea,
  Modal,
  SafeAreaView,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button, type ButtonProps } from '../Button';
import { type FieldOptions, Form, type FormHandle, FormLabelPosition, fieldKinds } from '../forms';
import { useDeprecation } from '../useDeprecation';

type Props = {
  propertyId?: string | number;
  vid?: string;
  referrer?: string;
  /** Called for each valid submission, before it is sent. */
  onSubmit?: (submission: { vid?: string; referrer?: string; feedback: string }) => void;
  /** The options of a field. They replace all of its default options. */
  fieldOptions?: Partial<Record<'email' | 'feedback', FieldOptions>>;
  openButtonProps?: ButtonProps;
  submitButtonProps?: ButtonProps;
  closeButtonProps?: ButtonProps;
  modalTitle?: string;
  modalTitleStyle?: StyleProp<TextStyle>;
  renderModalTitle?: () => ReactNode;
  renderModalBody?: () => ReactNode;
  modalContainerStyle?: StyleProp<ViewStyle>;
  successMessage?: string;
  successMessageStyle?: StyleProp<TextStyle>;
  renderSuccessMessage?: () => ReactNode;
  errorMessage?: string;
  errorMessageStyle?: StyleProp<TextStyle>;
  renderErrorMessage?: () => ReactNode;
};

const feedbackFields = { email: fieldKinds.text, feedback: fieldKinds.text };
const tallInputStyle = { height: 100, paddingTop: 7, textAlignVertical: 'top' } as const;
const { title, form, actions } = translationKeys.keel.feedback;
const { submit } = actions;

const network = new KLNetwork();

function sendFeedback(values: Record<string, string | number | undefined>) {
  const definedValues = Object.entries(values).filter(([, value]) => value !== undefined);
  const body = new URLSearchParams(definedValues.map(([name, value]) => [`Feedback[${name}]`, String(value)]));
  return network.post(`${env.app.keelServices.feedback}/site_feedback/feedbacks/add`, body.toString(), {
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
  });
}

/** A button that opens a form for feedback about the site. */
export function CMSFeedback({ propertyId, vid, referrer, onSubmit, ...props }: Props) {
  useDeprecation('CMSFeedback');
  const tr = useTr();
  const handle = useRef<FormHandle>(null);
  const [isOpen, setOpen] = useState(false);
  const [state, setState] = useState<'editing' | 'sending' | 'failed' | 'sent'>('editing');
  // Counts how often the form was opened, because an answer to an earlier submission must not change a reopened form.
  const visit = useRef(0);

  const open = () => {
    visit.current += 1;
    setState('editing');
    setOpen(true);
  };
  const close = () => setOpen(false);

  async function submitReview() {
    const value = handle.current?.getValue();
    if (!value || state === 'sending') return;
    const feedback = `${value.email}\n${value.feedback}`;
    const { current } = visit;
    setState('sending');
    onSubmit?.({ vid, referrer, feedback });
    let outcome: typeof state = 'sent';
    try {
      await sendFeedback({ property_id: propertyId, vid, referrer, feedback });
    } catch (error) {
      // The full error contains the submitted text, which must not be logged.
      console.error('Feedback not sent', error instanceof Error ? error.message : undefined);
      outcome = 'failed';
    }
    if (visit.current === current) setState(outcome);
  }

  const fieldsOptions = {
    email: {
      label: tr.string(form.email.label),
      placeholder: tr.string(form.email.placeholder),
      error: tr.string(form.email.error),
      keyboardType: 'email-address',
      autoCorrect: false,
      autoCapitalize: 'none',
    },
    feedback: {
      label: tr.string(form.feedback.label),
      error: tr.string(form.feedback.error),
      multiline: true,
      stylesheet: { textbox: { normal: tallInputStyle, error: tallInputStyle } },
    },
    ...props.fieldOptions,
  } satisfies Record<string, FieldOptions>;
  const heading = props.modalTitle ?? tr.string(title);

  return (
    <View>
      <Modal visible={isOpen} aria-label={heading} animationType="slide" onRequestClose={close}>
        <KeyboardAvoidingArea style={styles.screen}>
          <SafeAreaView style={styles.screen}>
            <ScrollView
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={[styles.modal, props.modalContainerStyle]}
            >
              <View style={styles.header}>
                {props.renderModalTitle ? (
                  props.renderModalTitle()
                ) : (
                  <Text role="heading" style={[styles.title, props.modalTitleStyle]}>
                    {heading}
                  </Text>
                )}
                <Button link title={tr.string(submit.cancelBtn)} onPress={close} {...props.closeButtonProps} />
              </View>
              {props.renderModalBody?.()}
              {state === 'sent' &&
                (props.renderSuccessMessage ? (
                  props.renderSuccessMessage()
                ) : (
                  <Text role="status" style={[styles.notice, props.successMessageStyle]}>
                    {props.successMessage ?? tr.string(submit.success)}
                  </Text>
                ))}
              {state === 'failed' &&
                (props.renderErrorMessage ? (
                  props.renderErrorMessage()
                ) : (
                  <Text role="alert" style={[styles.notice, styles.error, props.errorMessageStyle]}>
                    {props.errorMessage ?? tr.string(submit.failure)}
                  </Text>
                ))}
              {state !== 'sent' && (
                <>
                  <Form
                    ref={handle}
                    fieldsTypes={feedbackFields}
                    fieldsOptions={fieldsOptions}
                    labelPosition={FormLabelPosition.Above}
                  />
                  <Button
                    title={tr.string(submit.actionBtn)}
                    loading={state === 'sending'}
                    onPress={submitReview}
                    {...props.submitButtonProps}
                  />
                </>
              )}
            </ScrollView>
          </SafeAreaView>
        </KeyboardAvoidingArea>
      </Modal>
      <Button title={tr.string(title)} {...props.openButtonProps} onPress={open} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  modal: { padding: 10 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 10 },
  title: { flexShrink: 1, fontSize: 18, fontWeight: 'bold' },
  notice: { marginVertical: 10 },
  error: { color: 'red' },
});
