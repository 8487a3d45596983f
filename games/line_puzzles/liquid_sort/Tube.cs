namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Draws a tube of water. The water stays level when the tube is tilted. The bottom of the tube is at (0, 0).</summary>
static class Tube
{
    public const float Radius = 0.75f, Height = 4.4f;

    /// <summary>Height of one unit of water. A full tube contains <see cref="Level.Capacity"/> units.</summary>
    public const float Unit = 0.95f;

    /// <summary>Height by which a chosen tube rises, and height from which water falls.</summary>
    public const float Rise = 0.5f, PourHeight = 5;

    const float SteepestTilt = 88;

    static readonly Rect Room = new(new(-Radius, 0), new(Radius, Height)), Glass = new(new(-0.95f, -0.15f), new(0.95f, 4.65f));

    static readonly Shader Water = new("""
        uniform vec4 color0, color1, color2, color3;
        uniform float level0, level1, level2, level3, radius, upX, upY, wave, time, edge;

        vec4 color(vec2 at)
        {
            float beyond = at.y < radius ? length(at - vec2(0.0, radius)) - radius : abs(at.x) - radius;
            float height = dot(at, vec2(upX, upY)) + wave * sin(at.x * 6.0 + time * 9.0);
            vec4 water = height < level0 ? color0 : height < level1 ? color1 : height < level2 ? color2 : color3;
            float depth = level3 - height;
            water.rgb = mix(water.rgb, vec3(water.a), 0.4 * step(depth, 0.09));
            return water * clamp(depth / edge, 0.0, 1.0) * clamp(0.5 - beyond / edge, 0.0, 1.0);
        }
        """);

    /// <summary>Draws the back of the tube, behind the water.</summary>
    public static void DrawBack(Painter painter, float scale = 1) => painter.Draw(Props.Back, Scaled(Glass, scale));

    /// <summary>Draws the water that falls into the tube from above.</summary>
    public static void DrawStream(Painter painter, float units, float width, Color color, float scale = 1)
    {
        if (width > 0) painter.RoundedRect(Scaled(new(new(-width / 2, units * Unit - 0.1f), new(width / 2, PourHeight)), scale), width * scale / 2, color);
    }

    /// <param name="tilt">Degrees, counter-clockwise.</param>
    /// <param name="wave">Height of the waves on the water.</param>
    public static void Draw(Painter painter, IReadOnlyList<dspLiquid> liquids, float tilt = 0, float wave = 0, float time = 0, float scale = 1)
    {
        if (liquids.Count > 0)
        {
            var (up, sum) = (UpIn(tilt), 0f);
            for (var i = 0; i < Level.Capacity; i++)
            {
                if (i < liquids.Count) sum += liquids[i].Value;
                Water.Set($"level{i}", LevelOf(sum, tilt));
                Water.Set($"color{i}", liquids[Math.Min(i, liquids.Count - 1)].Color);
            }
            foreach (var (name, number) in (ReadOnlySpan<(string, float)>)
                [("upX", up.X), ("upY", up.Y), ("wave", wave), ("time", time), ("radius", Radius), ("edge", 1 / (painter.PixelsPerUnit * scale))])
                Water.Set(name, number);
            painter.Draw(Water, Scaled(Room, scale), Matrix3x2.CreateScale(1 / scale));
        }
        painter.Draw(Props.Glass, Scaled(Glass, scale));
    }

    /// <summary>
    /// Returns the upper right corner of the tube if <paramref name="side"/> is 1, and the upper left corner if it is -1.
    /// </summary>
    public static Vector2 Lip(float side) => new(side * Radius, Height);

    /// <summary>
    /// Returns the upper right corner (<paramref name="side"/> 1) or the upper left corner (-1) of a tilted tube, relative to the tube's
    /// bottom.
    /// </summary>
    public static Vector2 LipAt(float angle, float side)
    {
        var (direction, lip) = (Angles.Direction(angle), Lip(side));
        return new(lip.X * direction.X - lip.Y * direction.Y, lip.X * direction.Y + lip.Y * direction.X);
    }

    /// <summary>Returns the tilt in degrees at which this many units of water just reach the rim.</summary>
    public static float TiltFor(float units)
    {
        var (low, high) = (0f, SteepestTilt);
        for (var i = 0; i < 16; i++)
        {
            var tilt = (low + high) / 2;
            if (UnitsBelow(Vector2.Dot(Lip(1), UpIn(-tilt)), tilt) > units) low = tilt;
            else high = tilt;
        }
        return low;
    }

    /// <summary>Returns the height of the water's surface in a tilted tube.</summary>
    static float LevelOf(float units, float tilt)
    {
        if (tilt == 0) return units * Unit;
        var (low, high) = (-Radius, Height + Radius);
        for (var i = 0; i < 16; i++)
        {
            var level = (low + high) / 2;
            if (UnitsBelow(level, tilt) < units) low = level;
            else high = level;
        }
        return low;
    }

    static float UnitsBelow(float level, float tilt)
    {
        const int columns = 24;
        var (up, sum) = (UpIn(tilt), 0f);
        for (var i = 0; i < columns; i++)
        {
            var x = ((i + 0.5f) / columns * 2 - 1) * Radius;
            sum += Math.Clamp((level - x * up.X) / up.Y, 0, Height);
        }
        return sum / columns / Unit;
    }

    /// <summary>Returns the screen's upward direction in the local space of a tilted tube.</summary>
    static Vector2 UpIn(float tilt) => new(MathF.Sin(tilt / Angles.ToDegrees), MathF.Cos(tilt / Angles.ToDegrees));

    static Rect Scaled(Rect area, float scale) => new(area.Min * scale, area.Max * scale);
}
