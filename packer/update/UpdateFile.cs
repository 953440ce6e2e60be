namespace Packer;

/// <summary>A file that the update service offers, with the package of the index that lists it and the folder where the client puts it.</summary>
sealed record UpdateFile(string Alias, string Folder, string Name, byte[] Bytes, uint Hash, short Tag = UpdateFile.Plain)
{
    /// <summary>Checked by xxHash32; the second is also unpacked, with its folders.</summary>
    public const short Plain = 0x001, Zip = 0x211;
}
