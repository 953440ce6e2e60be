namespace Veltra.Framework;

/// <param name="MD5">In hexadecimal lower case.</param>
/// <param name="Size">In bytes.</param>
public sealed record MD5FileInfo(string Name, string MD5, long Size);
