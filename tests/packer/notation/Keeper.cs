/*
 * Holds the component that the notation tests fill from templates, with fields for the values,
 * references, lists, records and events they write. Its messages put what a wired call passes into
 * heard, so a test can compare values and order. Names matter here, because expected fault
 * messages list and suggest them.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Events;
using Engine.Scenes;

namespace Tests.packer.notation;

/// <summary>Has every kind of member that a template can set.</summary>
public class Keeper : ScriptComponent
{
    [Flags] public enum Noises { Slow = 1, Loud = 2, Deep = 4 }
    public enum Mood { Calm, Cross }

    public bool flag;
    public byte small;
    public int whole;
    public uint large;
    public float number;
    public double precise;
    public string text = "";
    public Noises noises;
    public Mood mood;
    public Vector2 flat;
    public Vector3 place;
    public Vector4 four;
    public Quaternion turn;
    public Color colour;
    public Color32 paint;
    public Rect area;
    public Bounds box;
    public LayerMask layers;
    public Range<float> span;

    public SceneObject? door;
    public Keeper? friend;
    public TextAsset? note;
    public EngineObject? anything;

    public float[] waits = [];
    public List<Route> routes = [];
    public Errand? errand;
    public Curve swing = new();
    public WiredEvent onClosed = new();
    public Guests onOpened = new();

    /// <summary>
    /// A template that names this member is told that Keeper has no such member.
    /// </summary>
    public Dictionary<string, int> notSaved = [];
    [NotSaved] public List<object?> heard = [];

    [Message] void Count(int guests) => heard.Add(guests);
    [Message] void Greet(string name) => heard.Add(name);
    [Message] void Follow(Keeper? other) => heard.Add(other);
    [Message] void Rest() => heard.Add("rest");
    [Message] float Speed { set => heard.Add(value); }
    /// <summary>
    /// Has no Message attribute, so a wired call that names it is refused.
    /// </summary>
    public void Unmarked() { }

    public sealed class Guests : WiredEvent<int>;

    public struct Route { public string type; public Vector3 to; public SceneObject? door; }
    /// <summary>
    /// Abstract, so a template has to name a derived type, such as type="Shopping".
    /// </summary>
    public abstract class Errand { public int hours; }
    public sealed class Shopping : Errand { public string[] goods = []; }

    public sealed class Weather : ISceneSettings
    {
        public Color sky;
        public void Apply(Scene scene) { }
    }
}

/// <summary>
/// Two types share a short name, so a template must write the full one.
/// </summary>
static class North { public class Porter : ScriptComponent; }
static class South { public class Porter : ScriptComponent; }
