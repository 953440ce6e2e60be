namespace Services;

sealed record LoginRequest(string DeviceId);
