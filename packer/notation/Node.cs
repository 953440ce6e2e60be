using System.Collections.Generic;
using Engine;

namespace Packer;

/// <summary>An object of a tree that is still being put together: others may yet be copied in and overridden around it.</summary>
sealed class Node
{
    public DraftObject Draft { get; } = new() { Components = { new DraftRecord(typeof(Transform)) } };
    public List<Node> Children { get; } = [];

    /// <summary>
    /// True when a part of it couldn't be read. That was reported, so references to what is missing are no further errors.
    /// </summary>
    public bool Incomplete;
}

/// <summary>A placeholder for a reference into the tree, until the objects have their final indices.</summary>
sealed class Link
{
    public Node? Node;
    public int Component = -1;
}
