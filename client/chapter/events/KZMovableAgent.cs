using System;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>The objects of a level's scene that its events move or use as actors, by name.</summary>
public sealed class KZMovableAgent : SingletonMono<KZMovableAgent>
{
    public sealed class MovableNode
    {
        public string name = "";
        public SceneObject gameObject = null!;
    }

    public MovableNode[] movableNodeArray = [];

    public SceneObject? GetMovableGameObject(string name) => Array.Find(movableNodeArray, node => node.name == name)?.gameObject;
}
