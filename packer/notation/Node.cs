using System.Collections.Generic;
using Engine;

namespace Packer;

/// <summary>An object of a tree that is still being put together: others may yet be copied in and overridden around it.</summary>
sealed class Node
{
    public DraftObject Draft { get; } = new() { Components = { new DraftRecord(typeof(Transform)) } };
    public List<Node> Children { get; } = [];

    /// <summary>Something of it could not be read and was reported; what is missing in it then is no further fault.</summary>
    public bool Incomplete;
}

/// <summary>Stands among the values for a reference into the tree until the objects have their final numbers.</summary>
sealed class Link
{
    public Node? Node;
    public int Component = -1;
}
