/*
 * Checks that a destroyed object compares as none while its C# reference lives on. The test
 * destroys two objects at once and then asks in many ways, written so that each row expects true.
 * Equality with itself, the hash and the id must survive, or collections could no longer let go of
 * it.
 */
using System.Collections.Generic;
using Engine;
using Xunit;

namespace Tests.engine.objects;

public class DestroyedTests
{
    interface IThing;

    sealed class Thing : ScriptComponent, IThing;

    [Fact]
    public void A_destroyed_object_is_none_wherever_it_is_asked_for()
    {
        using var game = new TestGame();
        var o = new SceneObject("gone");
        var other = new SceneObject("gone too");
        var thing = o.Add<Thing>();
        var kept = new Dictionary<SceneObject, int> { [o] = 7 };
        // Through an interface, == compares plain references and would still find the object,
        // hence the question through EngineObject.Exists.
        IThing seen = thing;
        var same = o;
        var id = o.InstanceId;
        SceneObject.DestroyNow(o);
        SceneObject.DestroyNow(other);

        (string, bool)[] rows =
        [
            ("== null", o == null), ("null ==", null == o), ("!= null", !(o != null)), ("bool", !o), ("itself", o!.Equals(o)),
            ("== itself", o == same), ("another destroyed one", o != other),
            ("component", thing == null), ("generic", IsNone(thing!)), ("interface", !EngineObject.Exists(seen)),
            ("dictionary", kept.Remove(o!)), ("id", o!.InstanceId == id),
        ];
        Assert.All(rows, row => Assert.True(row.Item2, row.Item1));
        var fault = Assert.Throws<DestroyedException>(() => thing!.Transform);
        Assert.Contains("Thing 'gone'", fault.Message);
        Assert.Contains("gone", Assert.Throws<DestroyedException>(() => o!.Layer).Message);
    }

    /// <summary>
    /// The constraint to EngineObject is what makes == here use that class's operator; without it
    /// the comparison would look at the reference alone.
    /// </summary>
    static bool IsNone<T>(T value) where T : EngineObject => value == null;
}
