using System;

namespace Veltra.Framework.Cipher;

/// <summary>The cipher type is not one of those in <see cref="CipherHolder"/>.</summary>
public sealed class UnknownCipherException : Exception;

public sealed class WrongKeySizeException : Exception;

public sealed class WrongNonceSizeException : Exception;
