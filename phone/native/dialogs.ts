import type { Module } from './modules.ts';
import { isAndroid } from './signals.ts';

type Config = {
  title?: string;
  message?: string;
  /** Android has three named buttons, and iOS has a list of buttons. */
  buttonPositive?: string;
  buttonNegative?: string;
  buttonNeutral?: string;
  buttons?: Record<string, string>[];
};
type Dialog = { text: string; buttons: Record<string, () => void> };

const openDialogs: Dialog[] = [];
const buttonCodes = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

function showAlert({ title, message, buttons = [], ...namedButtons }: Config, press: (button: number) => void) {
  const buttonEntries = isAndroid
    ? Object.entries(buttonCodes).map(([name, code]) => [namedButtons[name as keyof typeof buttonCodes], code] as const)
    : buttons.flatMap((button) => Object.entries(button).map(([id, text]) => [text, Number(id)] as const));
  openDialogs.push({
    text: [title, message].filter(Boolean).join(': '),
    buttons: Object.fromEntries(buttonEntries.flatMap(([text, code]) => (text ? [[text, () => press(code)]] : []))),
  });
}

/** Shows a system dialog, such as a permission dialog. */
export const showDialog = (dialog: Dialog) => void openDialogs.push(dialog);

/** The phone's own dialogs, which cover everything that the app draws. */
export const dialogs: Module = {
  getConstants: () => ({ buttonClicked: 'buttonClicked', dismissed: 'dismissed', ...buttonCodes }),
  showAlert: (config: Config, _failed: unknown, callback: (action: string, button: number) => void) =>
    showAlert(config, (button) => callback('buttonClicked', button)),
  alertWithArgs: (config: Config, callback: (button: number, text: string) => void) =>
    showAlert(config, (button) => callback(button, '')),
};

export const getOpenDialog = () => openDialogs.at(-1);

export function answerDialog(name: string): boolean {
  const press = getOpenDialog()?.buttons[name];
  if (!press) return false;
  openDialogs.pop();
  press();
  return true;
}
