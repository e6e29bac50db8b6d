import { fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { Provider } from 'react-redux';
import { createAndLogVellsError, type VellsErrorType } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { createReduxStore } from '@/store';
import { automation } from '@/ui/automation';
import { CheckBalance } from './CheckBalance';

const testIds = automation.id.GiftCardsAccountScreen;

test.each<[VellsErrorType, RegExp]>([
  ['GiftCardInvalid', /Invalid gift card number or PIN/],
  ['NetworkError', /check your Internet connection/],
])('the error that the card is invalid is only shown if the shop has refused the card: %s', async (errorType, text) => {
  jest.spyOn(vellsDataSource.cart, 'checkGiftCardBalance').mockRejectedValue(createAndLogVellsError({ errorType }));
  await render(
    <Provider store={createReduxStore()}>
      <CheckBalance parentRef={createRef()} />
    </Provider>,
  );
  await fireEvent.changeText(screen.getByTestId(testIds.GiftCardNumber), '600649000000000000025');
  await fireEvent.changeText(screen.getByTestId(testIds.GiftCardPin), '1234');
  await fireEvent.press(screen.getByTestId(testIds.CheckBlanceBtn));
  expect(await screen.findByText(text)).toBeVisible();
});
