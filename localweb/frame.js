// Comes first in the app's own document while `npm start` serves it.
if (self === top && Math.min(innerWidth, screen.width) >= 700) location.replace(`/localweb/phone.html${location.hash}`)
