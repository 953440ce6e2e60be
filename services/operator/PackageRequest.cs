namespace Services;

sealed record PackageRequest(string Name);
