namespace KZ;

/// <summary>Finds the file of every asset and bundle. This part has the names used on disk and in the app package.</summary>
public static partial class KZAssetBundleUtils
{
    public const string AB_PERSISTENT_PATH = "_AB";
    public const string DB_NAME = "abindex.db";
    public const string BLOCK_NODE_FORMAT = "ABM_{0}.orbfs";
    public const string NORMAL_BLOCK_INDEX_FILE = "normal_block_index.json";
    public const string ORBFS_TEMP_PERSISTENT_PATH = "_temp";

    /// <summary>The length of the prefix that every bundle file begins with, and that its readers skip.</summary>
    public const int AB_SHUFFLE_BYTE = 10;

    /// <summary>Folder of all bundle files, below the package's visible root.</summary>
    public const string PLATFORM_FOLDER = "Bundles/Android/";

    public const string ASSET_MAP_FILE = "assetMapName.pbin";

    /// <summary>The bundle that holds nothing but the manifest of all others.</summary>
    public const string MANIFEST_BUNDLE = "Android";
}
