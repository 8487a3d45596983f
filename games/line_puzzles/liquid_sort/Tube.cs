namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Draws a tube of water. The water stays level when the tube is tilted. The bottom of the tube is at (0, 0).</summary>
static class Tube
{
    public const float Radius = 0.75f;
    public const float Height = 4.4f;

    /// <summary>Height of one unit of water. A full tube contains <see cref="Level.Capacity"/> units.</summary>
    public const float UnitHeight = 0.95f;

    /// <summary>Height by which a chosen tube rises.</summary>
    public const float Rise = 0.5f;

    /// <summary>Height from which water falls into a tube.</summary>
    public const float PourHeight = 5;

    /// <summary>Width of the falling water.</summary>
    public const float StreamWidth = 0.26f;

    /// <summary>Largest tilt in degrees.</summary>
    const float MaxTilt = 88;

    /// <summary>Each step of a binary search halves the error.</summary>
    const int SearchSteps = 16;

    static readonly Rect WaterArea = new(new(-Radius, 0), new(Radius, Height));
    static readonly Rect GlassArea = new(new(-0.95f, -0.15f), new(0.95f, 4.65f));

    /// <summary>
    /// Paints up to four layers of water. A layer has the colour <c>color0</c> to <c>color3</c> and reaches up to the height <c>level0</c>
    /// to <c>level3</c>. The topmost surface has waves and a lighter edge.
    /// </summary>
    static readonly Shader Water = new("""
        uniform vec4 color0, color1, color2, color3;
        uniform float level0, level1, level2, level3, radius, upX, upY, wave, time, pixelWidth;

        vec4 color(vec2 at)
        {
            // Negative inside the tube, whose bottom is a half circle.
            float distanceOutside = at.y < radius ? length(at - vec2(0.0, radius)) - radius : abs(at.x) - radius;
            float height = dot(at, vec2(upX, upY)) + wave * sin(at.x * 6.0 + time * 9.0);
            vec4 water = height < level0 ? color0 : height < level1 ? color1 : height < level2 ? color2 : color3;
            float depth = level3 - height;
            vec3 white = vec3(water.a); // in premultiplied colours
            if (depth <= 0.09) water.rgb = mix(water.rgb, white, 0.4);
            // Smooths the surface and the sides of the tube over one pixel.
            float surfaceOpacity = clamp(depth / pixelWidth, 0.0, 1.0);
            float sideOpacity = clamp(0.5 - distanceOutside / pixelWidth, 0.0, 1.0);
            return water * surfaceOpacity * sideOpacity;
        }
        """);

    /// <summary>Draws the back of the tube, behind the water.</summary>
    public static void DrawBack(Painter painter, float scale = 1) => painter.Draw(Props.Back, Scaled(GlassArea, scale));

    /// <summary>Draws the water that falls into the tube from above.</summary>
    /// <param name="units">Units of water that are in the tube already.</param>
    public static void DrawStream(Painter painter, float units, float width, Color color, float scale = 1)
    {
        if (width <= 0) return;
        var bottom = units * UnitHeight - 0.1f; // slightly below the surface
        var bottomLeft = new Vector2(-width / 2, bottom);
        var topRight = new Vector2(width / 2, PourHeight);
        painter.RoundedRect(Scaled(new(bottomLeft, topRight), scale), width * scale / 2, color);
    }

    /// <summary>Draws the water and the front of the tube.</summary>
    /// <param name="tilt">Degrees, counter-clockwise.</param>
    /// <param name="wave">Height of the waves on the water.</param>
    public static void Draw(Painter painter, IReadOnlyList<dspLiquid> liquids, float tilt = 0, float wave = 0, float time = 0, float scale = 1)
    {
        if (liquids.Count > 0)
        {
            SetLayers(liquids, tilt);
            var up = UpInTube(tilt);
            Water.Set("upX", up.X);
            Water.Set("upY", up.Y);
            Water.Set("wave", wave);
            Water.Set("time", time);
            Water.Set("radius", Radius);
            Water.Set("pixelWidth", 1 / (painter.PixelsPerUnit * scale));
            // The shader calculates with the tube's original size.
            painter.Draw(Water, Scaled(WaterArea, scale), toShader: Matrix3x2.CreateScale(1 / scale));
        }
        painter.Draw(Props.Glass, Scaled(GlassArea, scale));
    }

    /// <summary>Sets the colour and the height of each layer. If there are fewer layers than four, the last one is repeated.</summary>
    static void SetLayers(IReadOnlyList<dspLiquid> liquids, float tilt)
    {
        var units = 0f;
        for (var i = 0; i < Level.Capacity; i++)
        {
            if (i < liquids.Count) units += liquids[i].Value;
            Water.Set($"level{i}", SurfaceHeight(units, tilt));
            Water.Set($"color{i}", liquids[Math.Min(i, liquids.Count - 1)].Color);
        }
    }

    /// <summary>
    /// Returns the upper right corner of an upright tube if <paramref name="side"/> is 1, and the upper left corner if it is -1.
    /// </summary>
    public static Vector2 Lip(float side) => new(side * Radius, Height);

    /// <summary>
    /// Returns the upper right corner (<paramref name="side"/> 1) or the upper left corner (-1) of a tilted tube, relative to the tube's
    /// bottom.
    /// </summary>
    /// <param name="angle">Degrees, counter-clockwise.</param>
    public static Vector2 TiltedLip(float angle, float side)
    {
        var lip = Lip(side);
        // Rotates the corner around the tube's bottom.
        var right = Angles.Direction(angle);
        return new(lip.X * right.X - lip.Y * right.Y, lip.X * right.Y + lip.Y * right.X);
    }

    /// <summary>Returns the tilt in degrees at which this many units of water just reach the rim.</summary>
    public static float TiltFor(float units)
    {
        var low = 0f;
        var high = MaxTilt;
        for (var i = 0; i < SearchSteps; i++)
        {
            var tilt = (low + high) / 2;
            // The tube is tilted counter-clockwise, so the left corner is the lower one.
            var rimHeight = Vector2.Dot(Lip(side: -1), UpInTube(tilt));
            // While there is still room below the rim, the tube can tilt further.
            var hasRoom = UnitsBelow(rimHeight, tilt) > units;
            if (hasRoom) low = tilt;
            else high = tilt;
        }
        return low;
    }

    /// <summary>Returns the height of the water's surface above the bottom of a tilted tube.</summary>
    static float SurfaceHeight(float units, float tilt)
    {
        if (tilt == 0) return units * UnitHeight;
        var low = -Radius;
        var high = Height + Radius;
        for (var i = 0; i < SearchSteps; i++)
        {
            var height = (low + high) / 2;
            if (UnitsBelow(height, tilt) < units) low = height;
            else high = height;
        }
        return low;
    }

    /// <summary>Returns how many units of water a tilted tube contains if its surface is at this height.</summary>
    static float UnitsBelow(float surfaceHeight, float tilt)
    {
        // Adds the water in narrow columns that are parallel to the tube. The bottom counts as flat, as it does in an upright tube.
        const int columns = 24;
        var up = UpInTube(tilt);
        var sum = 0f;
        for (var i = 0; i < columns; i++)
        {
            var x = ((i + 0.5f) / columns * 2 - 1) * Radius;
            // The surface is where x * up.X + y * up.Y, the height on the screen, equals surfaceHeight.
            var surfaceY = (surfaceHeight - x * up.X) / up.Y;
            sum += Math.Clamp(surfaceY, 0, Height);
        }
        return sum / columns / UnitHeight;
    }

    /// <summary>Returns the screen's upward direction in the local space of a tilted tube.</summary>
    static Vector2 UpInTube(float tilt) => new(MathF.Sin(tilt * Angles.ToRadians), MathF.Cos(tilt * Angles.ToRadians));

    static Rect Scaled(Rect area, float scale) => new(area.Min * scale, area.Max * scale);
}
