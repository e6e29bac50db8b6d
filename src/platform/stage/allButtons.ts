import * as analytics from '@/platform/analytics';
import * as camera from '@/platform/camera';
import * as device from '@/platform/device';
import * as gallery from '@/platform/gallery';
import * as geofencing from '@/platform/geofencing';
import * as links from '@/platform/links';
import * as marketing from '@/platform/marketing';
import * as notifications from '@/platform/notifications';
import * as payments from '@/platform/payments';
import * as permissions from '@/platform/permissions';
import * as places from '@/platform/places';
import * as ui from '@/platform/ui';
import * as updates from '@/platform/updates';
import * as webview from '@/platform/webview';

// Each module adds its buttons to the stage panel when it is loaded. The bundler loads a module only when one of its
// exports is used, so this loop uses all exports.
for (const kind of [
  analytics,
  camera,
  device,
  gallery,
  geofencing,
  links,
  marketing,
  notifications,
  payments,
  permissions,
  places,
  ui,
  updates,
  webview,
])
  Object.values(kind);
