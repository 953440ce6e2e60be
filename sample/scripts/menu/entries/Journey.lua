local Journey = require "journey.Journey"

return { order = 20, title = "Journey", icon = "IconJourney", open = Journey.Begin }
