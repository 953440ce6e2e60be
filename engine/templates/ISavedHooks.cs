namespace Engine;

/// <summary>
/// For components, records and settings assets whose saved members only carry the stored form of what they really hold.
/// Both are called around packing, reading and copying.
/// </summary>
public interface ISavedHooks
{
    /// <summary>Puts into the saved members what is to be stored.</summary>
    void BeforeSave();

    /// <summary>Rebuilds from the saved members.</summary>
    void AfterLoad();
}
