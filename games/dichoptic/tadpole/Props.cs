namespace Whale.Dichoptic.Tadpole;

/// <summary>Pictures of the frogs, the tadpole and the leaves in the pond.</summary>
static class Props
{
    /// <summary>The frog's left leg. The right one is its mirror image.</summary>
    const string Leg =
        """<path d="M62 98Q18 96 18 140Q16 158 34 158H78Q60 140 74 122Z"/><path d="M74 100Q68 130 74 150Q66 162 80 162H92L94 108Z"/>""";

    /// <summary>Draws a frog from the front, with an SVG mark of 60 by 60 units on its belly.</summary>
    public static Art Frog(string mark) => Art.Svg(200, 170, $"""
        <g fill="#4CA838" stroke="#2F7F2B" stroke-width="5" stroke-linejoin="round">
            {Leg}<g transform="matrix(-1 0 0 1 200 0)">{Leg}</g>
            <path fill="#62C04A" d="M100 60Q150 60 152 112Q150 160 100 162Q50 160 48 112Q50 60 100 60Z"/>
            <path fill="#62C04A" d="M42 56Q36 14 62 12Q78 12 84 24H116Q122 12 138 12Q164 14 158 56Q152 86 100 86Q48 86 42 56Z"/>
        </g>
        <ellipse cx="100" cy="121" rx="46" ry="38" fill="#FFF7D1"/>
        <g transform="translate(66 87) scale(1.13)">{mark}</g>
        <g fill="#FFF"><circle cx="63" cy="32" r="13"/><circle cx="137" cy="32" r="13"/></g>
        <g fill="#22385C"><circle cx="65" cy="34" r="7.5"/><circle cx="135" cy="34" r="7.5"/></g>
        <g fill="#FF8FA3" opacity="0.7"><ellipse cx="58" cy="60" rx="8" ry="5"/><ellipse cx="142" cy="60" rx="8" ry="5"/></g>
        <path fill="none" stroke="#22385C" stroke-width="5" stroke-linecap="round" d="M76 58Q100 78 124 58"/>
        """);

    /// <summary>Draws a tadpole from above, without its tail.</summary>
    public static Art Tadpole(string mark) => Art.Svg(120, 120, $"""
        <path fill="#3F5F93" stroke="#22385C" stroke-width="5" d="M60 4Q112 6 114 62Q112 114 60 116Q8 114 6 62Q8 6 60 4Z"/>
        <ellipse cx="60" cy="74" rx="46" ry="37" fill="#FFF7D1"/>
        <g transform="translate(26 40) scale(1.13)">{mark}</g>
        <g fill="#FFF"><circle cx="38" cy="26" r="12"/><circle cx="82" cy="26" r="12"/></g>
        <g fill="#22385C"><circle cx="39" cy="24" r="6.5"/><circle cx="81" cy="24" r="6.5"/></g>
        """);

    public static readonly Art Tail = Art.Svg(60, 130, """
        <path fill="#3F5F93" stroke="#22385C" stroke-width="5" stroke-linejoin="round" d="M12 4Q2 60 34 126Q62 66 48 4Z"/>
        """);

    public static readonly Art Leaf = Art.Svg(200, 90, """
        <path fill="#2B8A5A" d="M100 14Q196 16 198 48Q194 88 100 88Q6 88 2 48Q4 16 100 14Z"/>
        <path fill="#4DB876" d="M100 6Q194 8 196 40Q192 76 100 76Q8 76 4 40Q6 8 100 6Z"/>
        <path fill="none" stroke="#3BA268" stroke-width="4" stroke-linecap="round" d="M100 40L30 24M100 40L14 46M100 40L56 68M100 40L144 68M100 40L186 46M100 40L170 24"/>
        """);
}
