/*
 * Paints the layers of a snowy lake at night as separate pictures, which a caller reads from All.
 * Within a painter later shapes cover earlier ones, so the order of the calls is part of the
 * result. Layers that tile sideways go through Repeat, which runs their drawing three times; they
 * therefore create their Random with a fixed seed inside the repeated action. Helpers draw from
 * the generator they are handed, so one call more or fewer changes the shapes that come after.
 */
using System;
using SkiaSharp;
using static Drawing.Brush;

namespace Drawing;

/// <summary>The Sunken Shrine in moonlit snow: what the lake has left of its roofs and gates, and the road of flagstones.</summary>
static class Shrine
{
    /// <summary>
    /// The widths are also the distances after which a layer repeats: Repeat and Rough need the
    /// same one as the entry in All, or a seam shows.
    /// </summary>
    const int Ridges = 2000, RidgeHeight = 260, Isles = 1600, IsleHeight = 420, Road = 1200;

    /// <summary>Where the isles' picture meets the water; below it are their images.</summary>
    const float Water = 350;

    const string Snow = "#DCE8F8";

    static readonly HouseColors s_ruin = new("#24305C", "#344878", "#141C3C", "#1A2548", "#36487A", "#E8E4FA");

    /// <summary>
    /// The moon's scale turns 96 units into 320, which with the shift of 5 leaves 5 free on the far
    /// side of its 330. For the isles Repeat runs inside Mirrored, so that their images wrap around
    /// too.
    /// </summary>
    public static readonly Picture[] All =
    [
        new("ShrineSky", 4, 500, 0, DrawSky),
        new("ShrineMoon", 330, 330, 0, canvas => canvas.At(5, 5, 320 / 96f, () => Heavens.Moon(canvas))),
        new("ShrineFar", Ridges, RidgeHeight, 0, DrawFar) { Scale = 1 },
        new("ShrineWater", Isles, 110, 0, DrawWater) { Scale = 1 },
        new("ShrineIsles", Isles, IsleHeight, 0, canvas => Mirrored(canvas, () => canvas.Repeat(Isles, () => DrawIsles(canvas)))),
        new("ShrineGate", 480, IsleHeight, 0, canvas => Mirrored(canvas, () => DrawGate(canvas))),
        new("ShrineRoad", Road, 350, 0, DrawRoad),
        new("ShrineLantern", 130, 230, 0, DrawLantern),
        new("ShrinePine", 640, 400, 0, DrawPine),
    ];

    static void DrawSky(SKCanvas canvas) => canvas.DrawPaint(new SKPaint().Falling(0, 500,
        (0, Color("#0A0F2E")), (0.35f, Color("#15204F")), (0.62f, Color("#26396F")), (0.82f, Color("#456092")), (0.95f, Color("#7C9ABC")), (1, Color("#B4C8D4"))));

    static void DrawFar(SKCanvas canvas)
    {
        // Rough stays between 0 and 0.97, so heights run from 24 to about 205 and fit the picture.
        // The power keeps the valleys wide: a value of 0.5 gives 91, where a straight line would
        // give 119.
        float Height(float x) => 24 + 190 * MathF.Pow(Scenery.Rough(x, Ridges, 8, 2), 1.5f);
        canvas.Ground(Ridges, RidgeHeight, Height, new SKPaint { IsAntialias = true }.Falling(RidgeHeight - 170, RidgeHeight, (0, Color("#8FA4CC")), (0.45f, Color("#4C6496")), (1, Color("#6E8EB4"))));
        // Bare slopes below the snow line.
        canvas.Ground(Ridges, RidgeHeight, x => Height(x) * (0.5f + 0.42f * Scenery.Rough(x, Ridges, 40, 6)), new SKPaint { IsAntialias = true }.Falling(RidgeHeight - 120, RidgeHeight, (0, Color("#33487C")), (1, Color("#6484AC"))));
        canvas.Repeat(Ridges, () =>
        {
            // Each of the three copies starts from the same seed, so a fir cut off at one edge
            // goes on at the other. A generator shared by the copies would put different firs
            // there.
            var chance = new Random(4);
            for (float x = 0; x < Ridges; x += chance.Between(6, 20)) Plants.Fir(canvas, chance, x, RidgeHeight - 8, chance.Between(22, 52), "#3A5284");
        });
        // SrcATop tints only what is already painted, so the haze covers hills and firs and leaves
        // the rest transparent.
        canvas.DrawRect(0, RidgeHeight - 60, Ridges, 60, new SKPaint { BlendMode = SKBlendMode.SrcATop }.Falling(RidgeHeight - 60, RidgeHeight, (0, Color("#A8C0D2", 0)), (1, Color("#A8C0D2", 0.5f))));
    }

    static void DrawWater(SKCanvas canvas)
    {
        canvas.DrawPaint(new SKPaint().Falling(0, 110, (0, Color("#9CB8CC")), (0.2f, Color("#4F6E9C")), (0.55f, Color("#25386C")), (1, Color("#16224E"))));
        canvas.Repeat(Isles, () =>
        {
            var chance = new Random(5);
            for (var i = 0; i < 160; i++)
            {
                // Zero is the far shore, one the lower edge. The power crowds the ovals towards
                // the shore: about half fall below 0.35, in the upper 40 of 110, where they are
                // also shorter and thinner.
                var near = MathF.Pow(chance.NextSingle(), 1.5f);
                canvas.DrawOval(Isles * chance.NextSingle(), 2 + near * 108, chance.Between(20, 60) + 90 * near, 0.5f + 0.6f * near, Fill(chance.OneOf("#1B1F52", "#F0E4F4"), 0.13f));
            }
        });
        canvas.DrawRect(0, 0, Isles, 1.4f, Fill("#FFF3DC", 0.5f));
    }

    /// <summary>The water is still enough for a clear image.</summary>
    static void Mirrored(SKCanvas canvas, Action draw)
    {
        // Applied to the finished layer, so overlapping shapes fade as one image instead of
        // showing through one another.
        using var image = new SKPaint { Color = Color("#FFFFFF", 0.62f), ImageFilter = SKImageFilter.CreateBlur(1.2f, 1.8f), ColorFilter = SKColorFilter.CreateBlendMode(Color("#8098C8"), SKBlendMode.Modulate) };
        canvas.Save();
        // Mirror maps y to 350 - 0.6 * (y - 350): a point at 250 appears at 410. The 70 units
        // below the waterline thus show only what stands up to about 117 above it. The clip drops
        // what was under water and is turned upwards.
        canvas.ClipRect(new(0, Water, 4000, IsleHeight));
        canvas.Mirror(Water, 0.6f, image, draw);
        canvas.Restore();
        canvas.Save();
        // The upright drawing comes second and is cut at the waterline, or the sunken walls would
        // cover the images. Since draw runs twice, it must give the same shapes both times.
        canvas.ClipRect(new(0, 0, 4000, Water));
        draw();
        canvas.Restore();
    }

    static void DrawIsles(SKCanvas canvas)
    {
        // The isles share this generator, so another fir in the first changes the later ones. The
        // first two reach past the edges, and Repeat supplies the rest.
        var chance = new Random(9);
        Isle(canvas, chance, 130, 330, 7, 190);
        Isle(canvas, chance, 1480, 300, 6, 175);
        Roof(canvas, 440, 118, -7, 2);
        Roof(canvas, 1190, 140, 6, 1);
        Roof(canvas, 1010, 62, -12, 1);
        Isle(canvas, chance, 350, 90, 2, 96);
        Isle(canvas, chance, 1320, 110, 3, 104);
    }

    /// <summary>A snowy bank with firs.</summary>
    static void Isle(SKCanvas canvas, Random chance, float x, float width, int firs, float height)
    {
        for (var i = 0; i < firs; i++)
        {
            // Runs from -1 to 1 through the middles of equal parts and lowers the firs towards the
            // ends: of 7 firs the first is at -0.86 and gets 0.67 of the height, the fourth is at
            // 0 and gets all of it, before the random factor.
            float at = (i + 0.5f) / firs * 2 - 1, tall = height * (1 - 0.45f * at * at) * chance.Between(0.7f, 1);
            Plants.Fir(canvas, chance, x + at * width * 0.4f, Water - 6, tall, chance.OneOf("#1C2A54", "#22325E", "#182448"), "#A4B8E0");
        }
        using var bank = Path($"M{x - width / 2} {Water + 2}Q{x - width * 0.4f} {Water - 13} {x - width * 0.12f} {Water - 12}T{x + width * 0.3f} {Water - 10}T{x + width / 2} {Water + 2}Z");
        canvas.DrawPath(bank, new SKPaint { IsAntialias = true }.Falling(Water - 16, Water, (0, Color(Snow)), (0.6f, Color("#94A8D4")), (1, Color("#465C94"))));
    }

    /// <summary>A house of which the water shows only the top.</summary>
    static void Roof(SKCanvas canvas, float x, float width, float tilt, int storeys)
    {
        canvas.Save();
        // Sinks the origin 34 below the waterline, where the clips in Mirrored cut the house off.
        // The tilt turns about this point.
        canvas.Translate(x, Water + 34);
        canvas.RotateDegrees(tilt);
        Houses.House(canvas, new(3), s_ruin, width, storeys, isLit: false);
        // Snow along the ridge and on the slopes.
        float top = -40 * storeys - 20 - width * 0.2f, half = (width / 2 - (storeys - 1) * 5) * 0.42f;
        // Top and half are worked out from width and storeys, not asked of House, so they must
        // follow a change of its proportions. For a width of 118 and 2 storeys they are -123.6 and
        // 22.7.
        canvas.DrawPath(Path($"M{-half - 5} {top + 2}Q{-half} {top - 8} 0 {top - 7}T{half + 5} {top + 2}Q{half * 1.5f} {top + 12} {half * 1.2f} {top + 10}Q{half * 0.6f} {top + 4} {half * 0.2f} {top + 12}Q{-half * 0.3f} {top + 3} {-half * 0.7f} {top + 13}Q{-half * 1.3f} {top + 9} {-half - 5} {top + 2}Z"), Fill(Snow));
        canvas.Restore();
    }

    /// <summary>It leans, and stands in the water up to its lower beam.</summary>
    static void DrawGate(SKCanvas canvas)
    {
        canvas.Save();
        // The origin is the middle between the posts, 20 below the waterline. The posts go down to
        // 40, so that even leaning they end under water, where the clip hides their feet.
        canvas.Translate(240, Water + 20);
        canvas.RotateDegrees(-5);
        const string lacquer = "#6A2C48", dark = "#3A1A38", light = "#E0A0B0";
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            using var post = Path($"M{side * 128 - 12} 40L{side * 116 - 10} -262H{side * 116 + 10}L{side * 128 + 12} 40Z");
            canvas.DrawPath(post, new SKPaint { IsAntialias = true }.Falling(-260, 0, (0, Color(lacquer)), (1, Color(dark))));
            // The offset is not multiplied by side, so both posts are lit on their left.
            canvas.DrawLine(side * 116 - 8, -258, side * 128 - 10, 30, Line(1.6f, light, 0.6f));
            canvas.DrawRect(side * 119 - 14, -74, 28, 10, Fill("#251330"));
        }
        canvas.DrawRect(-158, -212, 316, 18, new SKPaint().Falling(-212, -194, (0, Color("#84395A")), (1, Color(dark))));
        canvas.DrawRect(-13, -246, 26, 36, Fill(dark));
        canvas.DrawRect(-9, -242, 18, 28, Fill("#C9A25C"));
        canvas.DrawPath(Path("M0 -239Q7 -230 5 -223Q4 -218 0 -218Q-5 -218 -5 -224Q-5 -229 0 -239Z"), Fill(dark));
        using var beam = Path("M-196 -292Q0 -262 196 -292L188 -262Q0 -240 -188 -262Z");
        canvas.DrawPath(beam, new SKPaint { IsAntialias = true }.Falling(-292, -240, (0, Color("#8C3D5E")), (0.5f, Color(lacquer)), (1, Color(dark))));
        canvas.DrawPath(Path("M-202 -298Q0 -268 202 -298L197 -286Q0 -258 -197 -286Z"), Fill("#2C1834"));
        // Snow on the beams, and a torn rope with paper strips.
        canvas.DrawPath(Path("M-202 -299Q-150 -303 -90 -290Q0 -284 80 -291Q150 -304 202 -299Q120 -282 60 -280Q20 -275 -20 -281Q-60 -276 -110 -285Q-160 -288 -202 -299Z"), Fill(Snow));
        canvas.DrawPath(Path("M-158 -212Q-120 -219 -60 -215T40 -216T158 -212Z"), Fill(Snow));
        canvas.DrawPath(Path("M-112 -186Q-50 -150 6 -172"), Line(5, "#B8A078"));
        canvas.DrawPath(Path("M-112 -187Q-50 -151 6 -173"), Line(1, "#F4E4C0", 0.7f));
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-86, -171), (-52, -162), (-18, -165)])
            canvas.DrawPath(Path($"M{x} {y}l7 3l-4 9l8 3l-5 10l-6 -2l4 -9l-8 -3Z"), Fill("#E8E4F4"));
        canvas.DrawLine(6, -172, 12, -140, Line(2.4f, "#B8A078"));
        canvas.Restore();
    }

    /// <summary>The feet stand 42 below the upper edge.</summary>
    static void DrawRoad(SKCanvas canvas)
    {
        // The stone edge is 11 high, and the wall fills the space from face to water. It is
        // painted 10 too far down; the water, painted later, covers the excess.
        const float face = Paving.Depth + 11, water = 168;
        new Paving("#2E3A66", ["#6476A4", "#6C7FAC", "#5E709E", "#7386B2", "#6274A2"], "#E4ECFC").Draw(canvas, Road, 3);
        canvas.Repeat(Road, () =>
        {
            var chance = new Random(5);
            for (var i = 0; i < 26; i++) Drift(canvas, chance, Road * chance.NextSingle(), chance.OneOf(3, 3, 11, 27, 48, 73, 96, 96), chance.Between(50, 150));
        });
        canvas.DrawRect(0, face, Road, water - face + 10, new SKPaint().Falling(face, water, (0, Color("#2A3560")), (1, Color("#121A3C"))));
        canvas.Repeat(Road, () =>
        {
            var chance = new Random(8);
            // Blocks are 97 wide in steps of 100, which leaves joints of 3. The lower row is
            // shifted by about half a block, and Repeat completes the one that starts at -48. Road
            // must stay a multiple of 100.
            for (float x = 0; x < Road; x += 100)
            {
                canvas.DrawRoundRect(Round(x + 1.5f, face + 2, 97, 26, 3), Fill(chance.OneOf("#52659A", "#485A8C"), 0.4f));
                canvas.DrawRoundRect(Round(x - 48, face + 31, 97, 26, 3), Fill(chance.OneOf("#52659A", "#485A8C"), 0.25f));
            }
        });
        canvas.DrawRect(0, face, Road, 12, new SKPaint().Falling(face, face + 12, (0, Color("#0E0C2A", 0.7f)), (1, Color("#0E0C2A", 0))));
        canvas.DrawRect(0, Paving.Depth, Road, 11, new SKPaint().Falling(Paving.Depth, face, (0, Color("#B4C4E4")), (0.25f, Color("#6A7EAC")), (1, Color("#3E4E80"))));
        canvas.Repeat(Road, () =>
        {
            var chance = new Random(21);
            // The body adds the length of the snow, the loop a gap of 30 to 150. The last piece
            // may run over the edge; Repeat brings its end in on the left.
            for (float x = 0; x < Road; x += chance.Between(30, 150)) x += Overhang(canvas, chance, x, Paving.Depth + 2);
        });
        canvas.DrawRect(0, water, Road, 350 - water, new SKPaint().Falling(water, 350, (0, Color("#1C2C5C")), (0.4f, Color("#121E48")), (1, Color("#0A0F2E"))));
        canvas.Repeat(Road, () =>
        {
            var chance = new Random(31);
            for (var i = 0; i < 90; i++)
            {
                var near = chance.NextSingle();
                canvas.DrawOval(Road * chance.NextSingle(), water + 4 + near * 170, chance.Between(20, 60) + 60 * near, 0.6f + near, Fill(chance.OneOf("#8CA8D4", "#0A0F2C"), 0.13f));
            }
            for (var i = 0; i < 9; i++) Floe(canvas, chance, Road * chance.NextSingle(), water + chance.Between(14, 150));
        });
        canvas.DrawRect(0, water - 1, Road, 2, Fill("#C8C6F0", 0.45f));
    }

    /// <summary>Snow that lies on an edge and hangs over it in lobes. Returns its length.</summary>
    static float Overhang(SKCanvas canvas, Random chance, float x, float edge)
    {
        // The outline follows the upper side to the right, then comes back in lobes while at falls
        // from length to 0.
        float length = chance.Between(70, 260), at = length;
        var line = $"M{x} {edge}Q{x + 8} {edge - 6} {x + length * 0.3f} {edge - 5}T{x + length * 0.7f} {edge - 6}T{x + length} {edge}";
        while (at > 0)
        {
            var next = MathF.Max(at - chance.Between(12, 34), 0);
            // The sine makes lobes shallow near both ends: with a length of 200, one around 100
            // may get 18, one around 10 at most 2.8. This places the curve's control point; the
            // snow itself hangs about half as far.
            var depth = 18 * chance.NextSingle() * MathF.Sin(MathF.PI * (at + next) / 2 / length);
            line += $"Q{x + (at + next) / 2} {edge + 2 + depth} {x + next} {edge + 1}";
            at = next;
        }
        canvas.DrawPath(Path(line + "Z"), new SKPaint { IsAntialias = true }.Falling(edge - 6, edge + 10, (0, Color("#F2F8FF")), (0.5f, Color(Snow)), (1, Color("#A8BCE0"))));
        return length;
    }

    /// <summary>Blown along the joints.</summary>
    static void Drift(SKCanvas canvas, Random chance, float x, float y, float length)
    {
        // The half-transparent ovals add up where they overlap. Their thickness grows with
        // nearness, from 1.1 at y = 3 to 3.9 at y = 96.
        for (var i = 0; i < 5; i++)
            canvas.DrawOval(x + chance.Between(-0.5f, 0.5f) * length, y + chance.Between(-2, 2), length * chance.Between(0.15f, 0.4f), 1 + y * 0.03f, Fill(Snow, 0.5f).Soft(1.4f));
    }

    /// <summary>Thin ice that has broken.</summary>
    static void Floe(SKCanvas canvas, Random chance, float x, float y)
    {
        float half = chance.Between(18, 44), high = half * 0.16f;
        canvas.DrawPath(Path($"M{x - half} {y}L{x - half * 0.4f} {y - high}L{x + half * 0.5f} {y - high * 0.8f}L{x + half} {y + high * 0.2f}L{x + half * 0.3f} {y + high}L{x - half * 0.6f} {y + high * 0.7f}Z"), Fill("#A8BCE0", 0.35f));
        canvas.DrawPath(Path($"M{x - half} {y}L{x - half * 0.6f} {y + high * 0.7f}L{x + half * 0.3f} {y + high}L{x + half} {y + high * 0.2f}"), Line(1, "#E4F0FC", 0.5f));
    }

    /// <summary>Of dark stone, with a light that has nearly gone out; its foot is at the lower edge.</summary>
    static void DrawLantern(SKCanvas canvas)
    {
        const string stone = "#36446E", dark = "#1C2648";
        canvas.Translate(65, 222);
        canvas.DrawOval(0, 1, 44, 6, Fill("#14122E", 0.6f).Soft(3));
        Block("M-36 2L-31 -16H31L36 2Z");
        Block("M-24 -16L-19 -27H19L24 -16Z");
        Block("M-12 -27L-9 -96H9L12 -27Z");
        Block("M-26 -96L-31 -110H31L26 -96Z");
        Block("M-22 -110V-146H22V-110Z");
        canvas.Halo(0, -128, 58, "#FFC890", 0.5f);
        canvas.DrawPath(Path("M-10 -113V-139Q0 -146 10 -139V-113Z"), Fill("#FFCF8A").Shining(0, -122, 20, (0, Color("#FFF0C8")), (0.6f, Color("#F6A860")), (1, Color("#A85A4A"))));
        canvas.DrawPath(Path("M0 -113V-143M-10 -127H10"), Line(2, dark));
        Block("M-46 -142Q-24 -152 -15 -174H15Q24 -152 46 -142L40 -137Q0 -146 -40 -137Z");
        Block("M-6 -174Q-9 -184 0 -193Q9 -184 6 -174Z");
        canvas.DrawPath(Path("M-46 -143Q-24 -153 -15 -176Q0 -182 15 -176Q24 -153 46 -143Q36 -141 30 -146Q20 -143 14 -153Q4 -149 -4 -156Q-14 -147 -22 -148Q-32 -141 -46 -143Z"), Fill(Snow));
        canvas.DrawPath(Path("M-31 -110Q-20 -115 0 -114T31 -110L27 -107Q10 -109 -4 -106Q-20 -109 -31 -110Z"), Fill(Snow, 0.9f));
        canvas.DrawPath(Path("M-36 1Q-26 -13 -12 -12Q4 -19 20 -13Q32 -11 36 1Q10 5 -36 1Z"), Fill(Snow));

        // The dark rectangle reaches past every block, so the clip alone gives the shaded right
        // side its form. The edge line follows Restore, or its outer half would be clipped away.
        void Block(string outline)
        {
            using var shape = Path(outline);
            canvas.DrawPath(shape, Fill(stone));
            canvas.Save();
            canvas.ClipPath(shape, SKClipOperation.Intersect, true);
            canvas.DrawRect(4, -200, 60, 210, Fill(dark, 0.7f));
            canvas.Restore();
            canvas.DrawPath(shape, Line(1, "#A8BCE4", 0.4f));
        }
    }

    /// <summary>A pine that reaches in from above, close to the eye.</summary>
    static void DrawPine(SKCanvas canvas)
    {
        var chance = new Random(6);
        const string bark = "#111A36";
        canvas.Translate(0, 120);
        canvas.DrawPath(Path("M198 -130Q294 20 257 130Q244 176 202 214L208 218Q254 182 269 134Q316 20 226 -130Z"), Fill(bark));
        canvas.DrawPath(Path("M272 20Q330 60 350 104T460 128M268 108Q330 150 352 190M270 40Q220 60 200 96T112 112"), Line(7, bark));
        foreach (var (x, y, half) in (ReadOnlySpan<(float, float, float)>)[(330, -6, 120), (110, 94, 78), (462, 106, 76), (372, 186, 62), (204, 208, 70)])
            Pad(canvas, chance, x, y, half);
    }

    /// <summary>Needles grow in flat cushions, on which the snow lies.</summary>
    static void Pad(SKCanvas canvas, Random chance, float x, float y, float half)
    {
        for (var i = 0; i < half * 9; i++)
        {
            // The half circle narrows the cushion to nothing at its ends. In the middle of one
            // with half = 120, needles start from 9.6 above y to 26.4 below; only those in the
            // upper half of that range can get the lighter blue.
            float at = chance.Between(-1, 1), rise = MathF.Sqrt(1 - at * at), depth = chance.NextSingle();
            float fromX = x + at * half, fromY = y + (depth * 0.3f - 0.08f) * half * rise;
            canvas.DrawLine(fromX, fromY, fromX + at * 9 + chance.Between(-4, 4), fromY + chance.Between(3, 9), Line(1.3f, chance.OneOf("#0C142C", "#131D3E", depth < 0.5f ? "#24356A" : "#131D3E")));
        }
        var snow = $"M{x - half * 0.92f} {y}Q{x - half * 0.6f} {y - half * 0.14f - 4} {x - half * 0.1f} {y - half * 0.13f - 4}T{x + half * 0.9f} {y}";
        // Goes back in scallops from 0.9, where the upper outline ended. It stops between -0.85
        // and -0.92, and Z closes the gap that may be left to the start.
        for (var at = 0.9f; at > -0.85f;)
        {
            var next = MathF.Max(at - chance.Between(0.12f, 0.4f), -0.92f);
            snow += $"Q{x + half * (at + next) / 2} {y + chance.Between(-2, 9)} {x + half * next} {y - 1}";
            at = next;
        }
        canvas.DrawPath(Path(snow + "Z"), new SKPaint { IsAntialias = true }.Falling(y - half * 0.15f, y + 6, (0, Color("#B4C8EC")), (1, Color("#5C72A8"))));
    }
}
