/*
 * Compares SceneObject.Copy with a copy written by hand for the known component classes. The
 * constructor flattens the template's tree, so that one number means the same part in _originals
 * and _copies. Both measures hang the copy under _holder and then clear its children, so that each
 * run starts alike.
 */
using System;
using System.Linq;
using Engine;

namespace Bench.engine.templates;

public sealed class CopyMeasures
{
    readonly SceneObject _template = SampleTemplate.Read(SampleTemplate.Pack());

    /// <summary>Is in no scene, so that the copies get no steps: their cost doesn't depend on how a tree was made.</summary>
    readonly SceneObject _holder = new(new Transform());

    readonly SceneObject[] _originals, _copies = new SceneObject[SampleTemplate.Objects];

    public CopyMeasures()
    {
        _originals = new SceneObject[SampleTemplate.Objects];
        _originals[0] = _template;
        // Needs each parent's number to be lower than its child's, as the parent's entry is read
        // here.
        for (var i = 1; i < _originals.Length; i++)
        {
            var siblings = _originals[SampleTemplate.ParentOf(i)].TransformField.ChildList;
            // Looked up by name, so the order of the children doesn't matter; First throws if the
            // name is missing.
            _originals[i] = siblings.First(child => child.Owner.LastName == "Part " + i).Owner;
        }
    }

    [Measure("copy a template of 100 objects and 250 components", Peer = nameof(ByHand), Target = 1.5, NoMoreBytes = true)]
    public void Copy()
    {
        SceneObject.Copy(_template, _holder.TransformField);
        // Without this the holder would gain one more copy with each run.
        _holder.TransformField.ChildList.Clear();
    }

    public void ByHand()
    {
        for (var i = 0; i < _copies.Length; i++)
        {
            var copy = _copies[i] = new SceneObject(new Transform());
            copy.TakeOver(_originals[i]);
            copy.TransformField.TakeValues(_originals[i].TransformField);
            copy.TransformField.LinkRaw((i == 0 ? _holder : _copies[SampleTemplate.ParentOf(i)]).TransformField);
        }
        // A second pass, because components refer to objects that come later: one on object 0
        // targets number 7. It starts at k = 1, as the transform was made above.
        for (var i = 0; i < _copies.Length; i++)
            for (var k = 1; k < _originals[i].ComponentList.Count; k++)
                _copies[i].AttachRaw(ByHand(_originals[i].ComponentList[k], i));
        _holder.TransformField.ChildList.Clear();
    }

    /// <summary>
    /// References go to the new copies and wrap at the end: number 95 targets (95 + 7) % 100 = 2.
    /// Lamps get an array of their own, and an unknown class throws instead of being left out.
    /// </summary>
    Component ByHand(Component component, int number) => component switch
    {
        Mover m => new Mover
        {
            Enabled = m.Enabled,
            Way = m.Way,
            Speed = m.Speed,
            Loops = m.Loops,
            Label = m.Label,
            Target = _copies[(number + 7) % _copies.Length].TransformField,
        },
        Lamp l => new Lamp { Enabled = l.Enabled, Color = l.Color, Strength = l.Strength, Lit = l.Lit, Pattern = [.. l.Pattern] },
        Door d => new Door
        {
            Enabled = d.Enabled,
            Other = _copies[(number + 3) % _copies.Length],
            Key = d.Key,
            Angle = d.Angle,
            Time = d.Time,
            Area = d.Area,
        },
        _ => throw new ArgumentException(component.ToString()),
    };
}
