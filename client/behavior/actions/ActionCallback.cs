namespace GNBehaviorTree;

/// <summary>Carries out the actions of all trees.</summary>
/// <param name="methodSig">Names the method, see <see cref="BTUtils.GenMethodSig"/>.</param>
public delegate Status ActionCallback(ActionLibrary lib, int methodSig, string nodeGuid, object?[] args);
