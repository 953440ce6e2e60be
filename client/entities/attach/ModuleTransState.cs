using Engine;

namespace KZ;

/// <summary>The lists of the newest <see cref="ModuleTrans"/>; null before the first.</summary>
public static class ModuleTransState
{
    public static SceneObject?[]? CharacterModuleTrans, PetModuleTrans;

    static ModuleTransState() => Game.Ended += static () => CharacterModuleTrans = PetModuleTrans = null;
}
