namespace OrbFS;

/// <summary>Names and numbers of the packed file store, shared by its writer and its readers.</summary>
public static class OrbFSConst
{
    public const string ORBFS_DEVICE_PATH = "ORBFS_FS_INDEX";
    public const string ORBFS_DEVICE_DB_NAME = "ORBFS_DB";
    public const string ORBFS_NODE_FORMAT = "OrbNode_{0}.orbfs";
    public const string ORBFS_PACKAGE_TAG = "ORBFS";
    public const string ORBFS_DB_NAME = "Assets/Packages/OrbFS/Editor/Builder/OUT/ORBFS_DB";

    // Part of the file format: writer and reader must agree on it. It ships with every copy, so it is no secret.
    public const string ORBFS_PASSWORD = "#L@N!T&E?R/N*F:A;L%L,.";

    public const int ORBFS_KEY_BYTE_LEN = 4;
}
