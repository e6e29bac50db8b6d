// Every kind brings its own buttons for the stage panel, which is why they are loaded here.
import '@/platform/analytics';
import '@/platform/camera';
import '@/platform/device';
import '@/platform/gallery';
import '@/platform/geofencing';
import '@/platform/links';
import '@/platform/marketing';
import '@/platform/notifications';
import '@/platform/payments';
import '@/platform/permissions';
import '@/platform/places';
import '@/platform/ui';
import '@/platform/updates';
import '@/platform/webview';
