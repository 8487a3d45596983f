namespace Whale.Engine;

/// <summary>
/// A pattern of two colours that trains the eyes, such as stripes. It moves only when <see cref="MotionTime"/> is advanced. Its rotation
/// has a speed limit, because more than three flashes per second can cause a seizure. In 2D, each pixel has exactly one of the two colours.
/// In perspective, edges are antialiased, because stripes can be narrower than a pixel.
/// </summary>
public sealed class Grating : Drawable
{
    /// <summary>Half the diagonal of the largest window, in screen points.</summary>
    const float MaxRadius = 1500;

    /// <summary>
    /// While a pattern of stripes, checks, dots or the like rotates, a pixel changes its colour at most this many times per second on
    /// average. Faster changes could cause a seizure. Rays have only the limit below.
    /// </summary>
    const float MaxChangesPerSecond = 2.5f;

    /// <summary>
    /// Maximum rotation speed in radians per second. Fine patterns have a lower limit, see <see cref="MaxTurnSpeed"/>. At this speed, rays
    /// change a pixel about four times per second, which is two flashes.
    /// </summary>
    const float MaxTurnSpeedOfWidePatterns = 0.8f;

    /// <summary>
    /// All patterns, with their numbers, how often a pixel changes its colour while the pattern moves by one stripe, and the GLSL code that
    /// returns how much of a pixel has the second colour. Most patterns have two numbers, which draw the same. The exercises use the first
    /// one in black and white and the second one in red and yellow, see <see cref="GratingPattern"/>.
    /// </summary>
    static readonly (int[] Numbers, float Changes, string CoverageCode)[] Patterns =
    [
        ([0, 2], 0, "0"), // only the first colour
        ([1, 3], 0, "1"), // only the second colour
        ([6, 7], 1, "stripes(at.x)"),
        // A diagonal step by one stripe crosses 0.70711 columns and 0.70711 rows, and each of them changes the colour.
        ([11, 12], 1.41421f, "checks(at)"),
        // Each dot or square covers half of its cell. The cells are 1.41421 stripes wide, so that the squares are as wide as a stripe. In
        // each cell, the colour changes twice.
        // 0.39894 is the radius of the dot, as a fraction of the cell's width.
        ([16, 17], 1.41421f, "inside(0.39894 - length(inCell(at)))"),
        // Diamonds that are 1.5 times as tall as they are wide.
        ([18, 19], 2, "checks(vec2(at.x + at.y / 1.5, at.x - at.y / 1.5))"),
        // The colour depends only on the sign of y, which makes one ray of each colour. With doubled angles there are two, and so on, up to
        // 16.
        ([20, 21], 0, "inside(-twice(twice(twice(twice(at)))).y)"),
        ([24, 25], 0, "stripes(length(at))"),
        // 0.35355 is half the width of the square, as a fraction of the cell's width.
        ([28], 1.41421f, "inside(0.35355 - max(abs(inCell(at).x), abs(inCell(at).y)))"),
    ];

    /// <summary>Number of times that a pixel changes colour while the pattern moves by one stripe. The keys are pattern numbers.</summary>
    static readonly Dictionary<int, float> ChangesPerStripe = Patterns
        .SelectMany(pattern => pattern.Numbers, (pattern, number) => (number, pattern.Changes))
        .ToDictionary();

    static readonly Dictionary<int, Shader> ShadersIn2D = CreateShaders("""
        float stripes(float at) { return step(0.5, fract(at)); }
        float inside(float depth) { return step(0, depth); }
        """);

    static readonly Dictionary<int, Shader> ShadersInPerspective = CreateShaders("""
        // Returns the total width of the second colour between 0 and this position. The second half of each unit has this colour.
        float secondColorUpTo(float at) { return floor(at) / 2 + max(fract(at) - 0.5, 0); }

        // Returns how much of a pixel has the second colour: its total width between the edges of the pixel, divided by the pixel's width.
        float stripes(float at)
        {
            float pixelWidth = fwidth(at);
            float pixelStart = fract(at - pixelWidth / 2);
            return (secondColorUpTo(pixelStart + pixelWidth) - secondColorUpTo(pixelStart)) / pixelWidth;
        }

        float inside(float depth) { return clamp(depth / fwidth(depth) + 0.5, 0, 1); }
        """);

    /// <param name="edges">GLSL functions that decide which colour a position near the edge of a stripe has.</param>
    static Dictionary<int, Shader> CreateShaders(string edges) => Patterns
        .Select(pattern => (pattern.Numbers, Shader: new Shader($$"""
            uniform vec4 first, second;

            {{edges}}

            float checks(vec2 at)
            {
                float column = stripes(at.x);
                float row = stripes(at.y);
                // Either the column or the row has the second colour, but not both. This formula also works at antialiased edges.
                return column + row - 2 * column * row;
            }

            // Returns the position within a cell of the dots and squares, from -0.5 to 0.5. One unit is as wide as two stripes or 1.41421
            // cells.
            vec2 inCell(vec2 at) { return fract(at * 1.41421) - 0.5; }

            // Doubles the angle between a direction and the x axis.
            vec2 twice(vec2 direction) { return vec2(direction.x * direction.x - direction.y * direction.y, 2 * direction.x * direction.y); }

            vec4 color(vec2 at) { return mix(first, second, {{pattern.CoverageCode}}); }
            """)))
        .SelectMany(pattern => pattern.Numbers, (pattern, number) => (number, pattern.Shader))
        .ToDictionary();

    public GratingPattern Pattern { get; set; } = GratingPattern.Stripes;
    public GratingMotion Motion { get; set; }
    public Color First { get; set; } = Color.Black;
    public Color Second { get; set; } = Color.White;

    /// <summary>Width of a stripe, or of another element of the pattern, in screen points.</summary>
    public float StripeWidth { get; set; } = 50;

    /// <summary>
    /// Speed of the motion. Its unit depends on the <see cref="GratingMotion"/>. Only <see cref="GratingMotion.Turn"/> has a limit. For the
    /// other motions, the caller has to choose a speed at which nothing flashes more than three times per second.
    /// </summary>
    public float Speed { get; set; } = 1;

    /// <summary>Time in seconds that determines how far the pattern has moved.</summary>
    public float MotionTime { get; set; }

    /// <summary>How far the pattern has rotated, in radians.</summary>
    public float Rotation => Motion == GratingMotion.Turn ? MathF.Min(Speed, MaxTurnSpeed) * MotionTime : 0;

    /// <summary>
    /// Maximum rotation speed in radians per second. If the pattern rotated faster, its stripes would pass so quickly that they flash.
    /// </summary>
    float MaxTurnSpeed
    {
        get
        {
            // Limits the changes of the pixels that are farthest from the centre, because they change most often. A pattern whose changes
            // don't depend on the width of its stripes has 0 changes per stripe, so its safe speed is infinite here.
            var changesPerStripe = ChangesPerStripe.GetValueOrDefault((int)Pattern);
            var safeSpeed = MaxChangesPerSecond * StripeWidth / (changesPerStripe * MaxRadius);
            return MathF.Min(MaxTurnSpeedOfWidePatterns, safeSpeed);
        }
    }

    bool IsOpaque => First.A >= 1 && Second.A >= 1;

    /// <summary>Returns whether the grating hides all drawables that come before it, so that they can be skipped.</summary>
    internal bool HidesAll(Painter painter) => IsOpaque && painter.CoversWindow(painter.WithMargins(Area));

    protected internal override void Draw(Painter painter)
    {
        var shaders = ShadersFor(painter);
        var plainShader = shaders[(int)GratingPattern.Plain];
        var shader = shaders.GetValueOrDefault((int)Pattern, plainShader);
        var halfCycles = MathF.Floor(Speed * MotionTime * 2);
        var isSwapped = Motion == GratingMotion.Blink && halfCycles % 2 != 0;
        shader.Set("first", isSwapped ? Second : First);
        shader.Set("second", isSwapped ? First : Second);
        shader.IsOpaque = IsOpaque;

        // In the shader, one unit is the width of two stripes.
        var shaderScale = painter.PointsPerUnit / StripeWidth / 2;
        var localToShader = Matrix3x2.CreateTranslation(-Area.Center) * Matrix3x2.CreateScale(shaderScale);
        var distance = Speed * MotionTime / 2;
        var movement = Motion switch
        {
            GratingMotion.Turn => Matrix3x2.CreateRotation(-Rotation),
            GratingMotion.Slide => Matrix3x2.CreateTranslation(-distance, 0),
            GratingMotion.SlideDiagonally => Matrix3x2.CreateTranslation(-distance, -distance), // to the right and up
            _ => Matrix3x2.Identity,
        };
        painter.Draw(shader, painter.WithMargins(Area), localToShader * movement);
    }

    protected internal override void Preload(Painter painter)
    {
        foreach (var shader in ShadersFor(painter).Values) painter.Draw(shader, Area);
    }

    static Dictionary<int, Shader> ShadersFor(Painter painter) => painter.IsPerspective ? ShadersInPerspective : ShadersIn2D;
}
