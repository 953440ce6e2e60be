using System;

namespace Veltra.Framework.Cipher;

/// <summary>Somebody asked for a cipher type that there isn't.</summary>
public sealed class UnknownCipherException : Exception;

public sealed class WrongKeySizeException : Exception;

public sealed class WrongNonceSizeException : Exception;
