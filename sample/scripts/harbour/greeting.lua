-- What the harbour master says in the morning.
return function(name)
    return "The nets are dry, " .. name .. ". The lanterns can go out with the first boat."
end
