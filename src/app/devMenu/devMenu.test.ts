import { environments } from '@/env';
import { formatSettings } from './Environments';
import { toUpdatePackage } from './releases';

test('no secret key is visible in the environment settings', () => {
  const { app } = environments.vka_local as (typeof environments)[string];
  const secret = 'S3CRET';
  const record = {
    app: {
      ...app,
      vells: { ...app.vells, clientSecret: secret, recosClientSecret: secret, merakDeliveryCheckToken: secret },
      adyen: { ...app.adyen, publicKey: secret, clientKey: secret },
      webPages: { ...app.webPages, signingKey: secret },
      bazaarVoice: { ...app.bazaarVoice, passkey: secret },
      loqate: { ...app.loqate, apiKey: secret },
      smartyStreets: { ...app.smartyStreets, devId: secret, devToken: secret },
      microservice: { apiKey: secret },
      segment: { key: secret },
      newRelic: { ios: secret, android: secret },
      appleMusic: { url: 'https://music.localhost', secretKey: secret, campaignId: '1' },
      responsys: {
        endpointUrl: 'https://mail.localhost',
        authorization: secret,
        responsys_user_vells: 'user',
        responsys_password_vells: secret,
        cryptoKeyValue: secret,
      },
    },
  };
  const text = formatSettings(record);
  expect(text).not.toContain(secret);
  expect(text).toContain(app.vells.apiDomain);
});

test('an update package contains the hash that the download must have', () => {
  const release = {
    label: 'v12',
    upload_time: 0,
    is_disabled: false,
    is_mandatory: true,
    target_binary_range: '6.10.1',
    blob_url: 'https://updates.localhost/v12',
    package_hash: 'abc',
    size: 7,
  };
  expect(toUpdatePackage(release, 'lane')).toEqual({
    downloadUrl: 'https://updates.localhost/v12',
    packageHash: 'abc',
    label: 'v12',
    deploymentKey: 'lane',
    appVersion: '6.10.1',
    failedInstall: false,
    isMandatory: false,
    isPending: false,
    packageSize: 7,
  });
});
