/*
 * Holds compile-time constants, which other assemblies keep until they are rebuilt.
 */
namespace KZ;

/// <summary>The hot update's limits.</summary>
public static class HotUpdater2Config
{
    public const int CONST_HTTP_CONCURRENT_COUNT = 10, CONST_HTTP_REQUEST_RETRY_COUNT = 2, CONST_UPDATE_RETRY_COUNT = 2;
}
