using Engine;

namespace KZ;

/// <summary>Hands two lists of a scene's objects to the scripts, through <see cref="ModuleTransState"/>.</summary>
public sealed class ModuleTrans : ScriptComponent
{
    public SceneObject?[] CharacterModuleTrans = [], PetModuleTrans = [];

    protected override void CreateStep()
    {
        ModuleTransState.CharacterModuleTrans = CharacterModuleTrans;
        ModuleTransState.PetModuleTrans = PetModuleTrans;
    }
}
