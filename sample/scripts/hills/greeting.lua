-- The same hour up in the hills, where nobody has seen a boat.
return function(name)
    return "Mind the steps, " .. name .. ". The wind took three lanterns last night."
end
