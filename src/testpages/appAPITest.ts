/*
 * Fills a test page with one button for each native call in the table, covering location, media
 * and information. Pressing a button sends the listed space, method and parameters over the
 * bridge.
 */
import { addCalls, sample } from './buttons'

const shared = { informationId: '20', informationTitle: sample.title, informationContent: sample.content }
const showCity = ({ cityName }: { cityName: string }) => alert(`当前城市:${cityName}`)

// A row without parameters sends an empty object, and a row without a handler alerts the whole
// answer as JSON; only the first city call has its own handler.
addCalls([
  ['test-hello', 'demo', 'hello', { type: '1' }],
  ['location-getCityName', 'location', 'getCityName', {}, showCity],
  ['location-showCityList', 'location', 'showCityList'],
  ['location-pickLocation', 'location', 'pickLocation'],
  ['media-pickPhotoFromCamera', 'media', 'pickPhotoFromCamera'],
  ['media-pickPhotos', 'media', 'pickPhotos'],
  ['information-call', 'information', 'call', { information: sample.mobile }],
  ['information-showShareMenu', 'information', 'showShareMenu', shared],
  ['information-goToChat', 'information', 'goToChat', { phone: sample.mobile, name: sample.name }],
  ['information-getCurrentUserId', 'information', 'getCurrentUserId'],
])
