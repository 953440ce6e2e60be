/*
 * Holds the shader text that Splash compiles and then runs over the area below the horizon in each
 * picture. It works out one bend from the sway and the rings, and shifts both the painted water
 * and the mirrored lantern by it, so the two move together. The path of light and the crests of
 * the rings are added last, on top of the mixed colour.
 */
namespace Filming;

/// <summary>The shader of the splash's water: the painted lake and the lantern's reflection, both bent by the spreading rings.</summary>
static class Ripples
{
    /// <summary>
    /// The text is compiled only when a Splash is created, so a mistake in it throws a
    /// FormatException at that point. The uniform and shader names must match the keys in
    /// Splash.DrawWater. Drawing starts at y 500, where scale is 120 / 232 = 0.52, and scale
    /// reaches 1 at the waterline, 612; at y 380 it would be 0 and the division would fail. Before
    /// the landing age is negative, and step(0, age) holds the height of the rings at 0.
    /// </summary>
    public const string Source = """
        uniform shader water;       // 2000 by 250 pixels, from the horizon down
        uniform shader lantern;     // 256 by 256 pixels
        uniform float time, age, waterline, lanternSize;
        uniform float2 lanternFoot;

        half4 main(float2 at) {
          // The distance from the landing place on the water's plane, which is seen at a flat angle.
          float near = (at.y - 500) / 250;
          float scale = (at.y - 380) / (waterline - 380);
          float2 ground = float2(at.x, (at.y - waterline) * 5.2) / scale;
          float away = length(ground);

          // Rings follow a front that slows down. Their spacing grows towards it.
          float front = 40 + 400 * pow(max(age, 0), 0.8);
          float height = step(0, age) * smoothstep(1, 0.8, away / front) * smoothstep(0.05, 0.6, away / front);
          float ring = sin(38 * pow(away / front, 0.8) * (0.45 + 0.55 * min(age, 1)) - 9 * age);

          float row = 14 / (near + 0.12);
          float sway = sin(row * 1.9 + time * 2.2 + sin(at.x * 0.013 + row)) + 0.6 * sin(row * 4.3 - time * 3.4);
          float2 bend = float2(sway * (1 + 6 * near), 0) + ring * height * float2(5, 3.5) * ground / (away + 1);
          half3 color = water.eval(at + bend + float2(1000, -500)).rgb;

          float2 mirrored = float2(at.x + 1.2 * bend.x, 2 * waterline - at.y - bend.y) - lanternFoot;
          half4 image = lantern.eval((mirrored / lanternSize + float2(0.5, 0.92)) * 256);
          image *= 0.7 * step(waterline, at.y) * exp(mirrored.y / 120) * (0.82 + 0.14 * sway);
          color = color * (1 - 0.6 * image.a) + image.rgb;

          // The lantern lights a path towards the camera, and the crest of each ring.
          float closeness = exp((lanternFoot.y - waterline) / 110);
          float path = exp(-pow((at.x + 5 * bend.x) / (60 + 70 * near), 2)) * smoothstep(0.2, 0.5, near) * exp(-away / 420);
          float crest = pow(max(ring, 0), 7) * height * (0.85 + 0.2 * sway) / (1 + pow(away / 250, 2));
          color += half3(1, 0.46, 0.16) * 0.22 * path * closeness + half3(1, 0.7, 0.28) * 0.85 * crest;
          return half4(color, 1);
        }
        """;
}
