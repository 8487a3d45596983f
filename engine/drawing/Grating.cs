namespace Whale.Engine;

/// <summary>
/// A pattern in two colours that trains the eyes. Each pixel has exactly one of them; in perspective, where stripes get narrower
/// than a pixel, it has its share of both. Whoever shows it moves its <see cref="Clock"/> on; until then it stands still.
/// However fast it shall turn, no place flashes more than three times a second: more can bring on a fit.
/// </summary>
public sealed class Grating : Drawable
{
    /// <summary>From the middle to the corner of a window that is as high as any, in points of the screen.</summary>
    const float Farthest = 1500;

    /// <summary>How often a place may change its colour in a second, on average: now and then it does so twice as often. Two changes are a flash.</summary>
    const float MostChanges = 2.5f;

    /// <summary>In radians a second, for patterns that are no finer at the edge than in the middle.</summary>
    const float FastestTurn = 0.8f;

    /// <summary>
    /// The numbers of each pattern, how often a place changes its colour while the pattern turns past it by the width of a stripe, and
    /// how much a place has of the second colour. Places are counted from the middle, in pairs of stripes.
    /// </summary>
    static readonly (int[] Numbers, float Changes, string Coverage)[] Patterns =
    [
        ([0, 2], 0, "0"),
        ([1, 3], 0, "1"),
        ([6, 7], 1, "stripes(at.x)"),
        ([11, 12], 1.41421f, "checks(at)"),
        ([16, 17], 1.41421f, "inside(0.39894 - length(fract(at * 1.41421) - 0.5))"),
        ([18, 19], 2, "checks(vec2(at.x + at.y / 1.5, at.x - at.y / 1.5))"),
        ([20, 21], 0, "inside(-twice(twice(twice(twice(at)))).y)"),
        ([24, 25], 0, "stripes(length(at))"),
        ([28], 1.41421f, "inside(0.35355 - max(abs(fract(at.x * 1.41421) - 0.5), abs(fract(at.y * 1.41421) - 0.5)))"),
    ];

    static readonly Dictionary<int, float> Changes = Patterns
        .SelectMany(pattern => pattern.Numbers, (pattern, number) => (number, pattern.Changes))
        .ToDictionary();

    static readonly Dictionary<int, Shader> Flat = ShadersWith("""
        float stripes(float at) { return step(0.5, fract(at)); }
        float inside(float depth) { return step(0, depth); }
        """);

    static readonly Dictionary<int, Shader> Deep = ShadersWith("""
        // Returns how much of the distance from 0 to here is covered by stripes of the second colour.
        float sum(float at) { return floor(at) / 2 + max(fract(at) - 0.5, 0); }

        float stripes(float at)
        {
            float pixel = fwidth(at), from = fract(at - pixel / 2);
            return (sum(from + pixel) - sum(from)) / pixel;
        }

        float inside(float depth) { return clamp(depth / fwidth(depth) + 0.5, 0, 1); }
        """);

    static Dictionary<int, Shader> ShadersWith(string edges) => Patterns
        .Select(pattern => (pattern.Numbers, Shader: new Shader($$"""
            uniform vec4 first, second;

            {{edges}}

            float checks(vec2 at)
            {
                float column = stripes(at.x), row = stripes(at.y);
                return column + row - 2 * column * row;
            }

            // Doubles the angle between a direction and the x axis.
            vec2 twice(vec2 direction) { return vec2(direction.x * direction.x - direction.y * direction.y, 2 * direction.x * direction.y); }

            vec4 color(vec2 at) { return mix(first, second, {{pattern.Coverage}}); }
            """)))
        .SelectMany(pattern => pattern.Numbers, (pattern, number) => (number, pattern.Shader))
        .ToDictionary();

    public GratingPattern Pattern { get; set; } = GratingPattern.Stripes;
    public GratingMotion Motion { get; set; }
    public Color First { get; set; } = Color.Black;
    public Color Second { get; set; } = Color.White;

    /// <summary>How wide a stripe or another piece of the pattern is, in points of the screen.</summary>
    public float StripeWidth { get; set; } = 50;

    /// <summary>What it means depends on the motion.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>The time of the motion, in seconds.</summary>
    public float Clock { get; set; }

    /// <summary>How far it has turned, in radians.</summary>
    public float Turned => Motion == GratingMotion.Turn ? MathF.Min(Speed, SafeTurn) * Clock : 0;

    /// <summary>The fastest turn at which no place flashes too often.</summary>
    float SafeTurn => MathF.Min(FastestTurn, MostChanges * StripeWidth / (Changes.GetValueOrDefault((int)Pattern) * Farthest));

    bool IsSolid => First.A >= 1 && Second.A >= 1;

    /// <summary>Whether nothing can be seen of what was drawn before it, so that this needn't be drawn.</summary>
    internal bool HidesAll(Painter painter) => IsSolid && painter.IsCovering(painter.WithMargins(Area));

    protected internal override void Draw(Painter painter)
    {
        var shaders = painter.IsPerspective ? Deep : Flat;
        var shader = shaders.GetValueOrDefault((int)Pattern, shaders[0]);
        var isSwapped = Motion == GratingMotion.Blink && MathF.Floor(Speed * Clock * 2) % 2 != 0;
        shader.Set("first", isSwapped ? Second : First);
        shader.Set("second", isSwapped ? First : Second);
        shader.IsSolid = IsSolid;

        var distance = Speed * Clock / 2;
        var move = Motion switch
        {
            GratingMotion.Turn => Matrix3x2.CreateRotation(-Turned),
            GratingMotion.Slide => Matrix3x2.CreateTranslation(-distance, 0),
            GratingMotion.SlideUp => Matrix3x2.CreateTranslation(-distance, -distance),
            _ => Matrix3x2.Identity,
        };
        var toStripes = Matrix3x2.CreateTranslation(-Area.Center) * Matrix3x2.CreateScale(painter.Points / StripeWidth / 2);
        painter.Draw(shader, painter.WithMargins(Area), toStripes * move);
    }

    protected internal override void Prepare(Painter painter)
    {
        foreach (var shader in (painter.IsPerspective ? Deep : Flat).Values) painter.Draw(shader, Area);
    }
}
