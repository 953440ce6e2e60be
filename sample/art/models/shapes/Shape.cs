using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Modelling;

/// <summary>One piece of a figure's mesh. The methods that change it return it, and take positions relative to its pen's origin.</summary>
sealed class Shape(Pen pen, List<Vector3> points, List<int> colors, List<int> triangles)
{
    bool _faceted;
    bool _mirrored;

    public Finish Finish => pen.Finish;

    /// <summary>Blends a colour in: wholly where the share is 1.</summary>
    public Shape Paint(int color, Func<Vector3, float> share)
    {
        for (var i = 0; i < points.Count; i++) colors[i] = Colors.Mix(colors[i], color, share(points[i]));
        return this;
    }

    public Shape Warp(Func<Vector3, Vector3> move)
    {
        for (var i = 0; i < points.Count; i++) points[i] = move(points[i]);
        return this;
    }

    /// <summary>Pulls every second point below a height up, by varying amounts: a torn hem.</summary>
    public Shape Ragged(float below, float depth)
    {
        for (var i = 0; i < points.Count; i += 2)
            if (points[i].Y < below) points[i] += Vector3.UnitY * depth * (0.75f + 0.25f * MathF.Sin(points[i].X * 31 + points[i].Z * 17));
        return this;
    }

    /// <summary>Flat faces with hard edges, as of hewn stone.</summary>
    public Shape Faceted()
    {
        _faceted = true;
        return this;
    }

    /// <summary>Shows it a second time on the other side of the body.</summary>
    public Shape Mirrored()
    {
        _mirrored = true;
        return this;
    }

    /// <summary>Three vertices for each triangle.</summary>
    public IEnumerable<Vertex> Corners()
    {
        var faces = triangles.Chunk(3).Select(t => Vector3.Cross(points[t[1]] - points[t[0]], points[t[2]] - points[t[0]])).ToArray();
        var normals = new Vector3[points.Count];
        foreach (var (corner, point) in triangles.Index()) normals[point] += faces[corner / 3];
        var corners = triangles.Select((point, corner) =>
        {
            var at = pen.Origin + points[point];
            var normal = Vector3.Normalize(_faceted ? faces[corner / 3] : normals[point]);
            return new Vertex(at, normal, colors[point], Weights.Of(pen.Hold(at)));
        }).ToArray();
        // Mirroring turns the triangles inside out; the reversed order turns them back.
        return _mirrored ? corners.Concat(Enumerable.Reverse(corners).Select(vertex => vertex.Mirrored)) : corners;
    }
}
