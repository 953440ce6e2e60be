namespace Packer;

/// <summary>
/// A file that the update service offers, with the index's package that lists it and the folder where the client puts it.
/// </summary>
sealed record UpdateFile(string Alias, string Folder, string Name, byte[] Bytes, uint Hash, short Tag = UpdateFile.Plain)
{
    /// <summary>Values of <see cref="Tag"/>. Both are checked by xxHash32; a zip is also unpacked, with its folders.</summary>
    public const short Plain = 0x001, Zip = 0x211;
}
