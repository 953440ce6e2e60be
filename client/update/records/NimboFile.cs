using System.IO;
using System.Text.Json.Serialization;

namespace Nimbo;

/// <summary>One file that the update service offers, as its index and the database of downloads describe it.</summary>
public sealed class NimboFile
{
    /// <summary>Where the four fields of <see cref="NimboTag"/> begin. Each has four bits.</summary>
    public enum _TAG_BIT_COUNT { HASH = 0, ZIPALG = 4, ZIPOP = 8, STORAGE = 12 }

    public enum HashAlg { _XX_HASH = 1, _CRC32_HASH = 2 }

    public enum ZipAlg { _ZIP_NONE, _ZIP_ZIP, _ZIP_LZ4 }

    public enum UnzipStrategy { _UNZIP_FILE_ONLY = 1, _UNZIP_FOLDER_DEPTH = 2 }

    public int FileSize;

    /// <summary>The file's key within its package.</summary>
    public string NimBoFilePath = "";

    /// <summary>The xxHash32 of the file; of a bundle, without its first ten bytes.</summary>
    public uint NimboHash;

    /// <summary>Signed, also in JSON: a storage value of 8 and more makes it negative. Its setters never clear a bit.</summary>
    public short NimboTag;

    /// <summary>The SHA-256 of the whole file in 64 hexadecimal digits, where the service gives it.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? NimboSha256;

    /// <summary>The full path of the finished file.</summary>
    public string? DownloadedPath;

    [JsonIgnore]
    public NimboDownloadPackageSharedConfig? downloadConfig;

    string _clientPkgName = "";

    /// <summary>The name under which the file is requested and stored; by default the last part of its path.</summary>
    [JsonIgnore]
    public string FileDestName
    {
        get => string.IsNullOrEmpty(field) ? field = Path.GetFileName(NimBoFilePath.Replace('\\', '/')) : field;
        set;
    }

    /// <summary>The alias of its package.</summary>
    public string GetClientPkgName() => _clientPkgName;

    public void SetClientPkgName(string? name) => _clientPkgName = name ?? "";

    public HashAlg GetHashAlg() => Bits(_TAG_BIT_COUNT.HASH) == 2 ? HashAlg._CRC32_HASH : HashAlg._XX_HASH;

    public void SetHashAlg(HashAlg alg) => AddBits(_TAG_BIT_COUNT.HASH, alg == HashAlg._XX_HASH ? 1 : 2);

    public ZipAlg GetZipAlg()
    {
        int alg = Bits(_TAG_BIT_COUNT.ZIPALG);
        return alg is 1 or 2 ? (ZipAlg)alg : ZipAlg._ZIP_NONE;
    }

    public void SetZipAlg(ZipAlg alg) => AddBits(_TAG_BIT_COUNT.ZIPALG, (int)alg);

    public UnzipStrategy GetUnzipStrategy() =>
        Bits(_TAG_BIT_COUNT.ZIPOP) == 2 ? UnzipStrategy._UNZIP_FOLDER_DEPTH : UnzipStrategy._UNZIP_FILE_ONLY;

    public void SetUnzipStrategy(UnzipStrategy strategy) => AddBits(_TAG_BIT_COUNT.ZIPOP, (int)strategy);

    /// <summary>When above 0, the download's record is valid only while the file exists at <see cref="DownloadedPath"/>.</summary>
    public int GetStorageTag() => Bits(_TAG_BIT_COUNT.STORAGE);

    public void SetStorageTag(int value) => AddBits(_TAG_BIT_COUNT.STORAGE, value);

    int Bits(_TAG_BIT_COUNT at) => NimboTag >> (int)at & 0xF;

    void AddBits(_TAG_BIT_COUNT at, int value) => NimboTag |= unchecked((short)(value << (int)at));
}
