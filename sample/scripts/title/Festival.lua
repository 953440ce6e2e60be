-- What a festival adds to the title. The app package has none: content updates replace this file.

local Festival = {}

function Festival.Decorate(title) end

return Festival
