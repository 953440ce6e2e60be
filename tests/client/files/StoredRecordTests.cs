using System;
using System.IO;
using System.Linq;
using GN;
using GNBehaviorTree;
using ProtoBuf;
using Xunit;

namespace Tests;

/// <summary>The bytes are written by hand: a field's number and wire type, then its value or its length.</summary>
public class StoredRecordTests
{
    static T Read<T>(string hex) where T : Extensible =>
        new MySerializer().Deserialize<T>(new MemoryStream(Convert.FromHexString(hex.Replace(" ", ""))));

    [Fact]
    public void Every_field_of_a_tree_has_its_number()
    {
        var node = Read<PBBTNode>("08FEFFFFFFFFFFFFFFFF01 1002 1A0167 2004 2A020805 32020806 32020807 4001 520164 5A016C"
            + "3A1C 0A0173 120170 1A016D 220168 2A0165 3209 0A0174 120176 1A016B 3809");
        Assert.Equal((-2, 2, "g", 4, true, false, "d", "l"),
            (node.editorx, node.editory, node.guid, node.btType, node.remember, node.collapse, node.nodeDesc, node.linkAssetPath));
        Assert.Equal([5, 6, 7], node.children.Prepend(node.child!).Select(child => child.editorx));
        var action = node.action!;
        var parameter = action.parameters.Single();
        Assert.Equal(("s", "p", "m", "h", "e", 9),
            (action.script, action.scriptPath, action.method, action.showParam, action.description, action.actionSig));
        Assert.Equal(("t", "v", "k"), (parameter.type, parameter.value, parameter.key));
        Assert.True(Read<PBBTNode>("4801").collapse);
    }

    [Fact]
    public void A_repeated_child_is_merged_and_an_unknown_field_kept()
    {
        var node = Read<PBBTNode>("2A06 0801 1002 3200" + "602A" + "2A04 0803 3200");
        Assert.Equal((3, 2, 2), (node.child!.editorx, node.child.editory, node.child.children.Count));
        Assert.Equal(42, Extensible.GetValue<int>(node, 12));
        Assert.Equal(["a", "b"], Read<PBABMap>("0A03 0A0161" + "1001" + "0A03 0A0162").abnodes.Select(entry => entry.path));
    }

    [Fact]
    public void No_bytes_are_an_empty_record_and_malformed_ones_are_none()
    {
        Assert.Empty(Read<PBABMap>("").abnodes);
        Assert.Equal(("", null), (Read<PBBTNode>("").nodeDesc, Read<PBBTNode>("").child));
        Assert.Throws<EndOfStreamException>(() => Read<PBABMap>("0A03 0A0161 0A03 0A01"));
        Assert.Throws<ProtoException>(() => Read<PBABMap>("0A03 0A0161 0F"));
    }
}
