namespace Whale.Dichoptic.Tadpole;

static class SimilarFrogs
{
    /// <summary>
    /// Groups of three frogs with similar marks on their bellies. A mark is an SVG path in a square of 60 by 60 units. Lines without a
    /// length, such as "M20 30H20", form dots.
    /// </summary>
    public static readonly FrogLook[][] Groups =
    [
        [Lines("M10 30H50M16 14H44M16 46H44"), Lines("M30 10V50M14 16V44M46 16V44"), Lines("M14 46L46 14M12 28L28 12M32 48L48 32")],
        [Dots("M20 30H20M40 30H40"), Dots("M30 17H30M17 40H17M43 40H43"), Dots("M18 18H18M42 18H42M18 42H18M42 42H42")],
        [Lines("M30 12A18 18 0 1 0 30 48A18 18 0 1 0 30 12Z"), Lines("M13 13H47V47H13Z"), Lines("M30 10L50 46H10Z")],
        [Lines("M14 14L46 46M46 14L14 46"), Lines("M30 10V50M10 30H50"), Lines("M30 30V50M30 30L12 14M30 30L48 14")],
        [Lines("M10 22L20 38L30 22L40 38L50 22"), Lines("M10 38Q20 10 30 30Q40 50 50 22"), Lines("M10 40H23V20H37V40H50")],
    ];

    static FrogLook Lines(string path) => Look(path, strokeWidth: 8);

    /// <summary>Draws each line of the path as a dot, which consists of the line's round ends.</summary>
    static FrogLook Dots(string path) => Look(path, strokeWidth: 15);

    static FrogLook Look(string path, int strokeWidth)
    {
        var mark = $"""
            <path fill="none" stroke="#D9480F" stroke-width="{strokeWidth}" stroke-linecap="round" stroke-linejoin="round" d="{path}"/>
            """;
        return new(Props.Frog(mark), Props.Tadpole(mark));
    }
}
