local NoticesDialog = require "notices.NoticesDialog"

return { order = 10, title = "Notices", icon = "IconScrollUnfurled", open = function() NoticesDialog:Open() end }
