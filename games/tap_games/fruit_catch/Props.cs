namespace Whale.TapGames.FruitCatch;

/// <summary>The three faces of the little monster.</summary>
static class Props
{
    const string Eyes = """
        <g fill="#FFF" stroke="#4B34B8" stroke-width="5"><circle cx="82" cy="46" r="30"/><circle cx="178" cy="46" r="30"/></g>
        """;

    public static readonly Art Hungry = Monster("#8C74FF", $"""
        {Eyes}<g fill="#22385C"><circle cx="84" cy="34" r="13"/><circle cx="176" cy="34" r="13"/></g>
        <path fill="#6E1740" stroke="#4B34B8" stroke-width="5" d="M34 104Q130 66 226 104Q222 172 130 174Q38 172 34 104Z"/>
        <path fill="#FF7A9C" d="M70 150Q130 118 190 150Q170 172 130 172Q90 172 70 150Z"/>
        <path fill="#FFF" d="M64 95L80 118L94 88ZM196 95L180 118L166 88Z"/>
        """);

    public static readonly Art Eating = Monster("#8C74FF", $"""
        {Eyes}<path fill="none" stroke="#22385C" stroke-width="9" stroke-linecap="round" d="M66 52Q82 30 98 52M162 52Q178 30 194 52"/>
        <g fill="#FF9EC0"><circle cx="48" cy="118" r="24"/><circle cx="212" cy="118" r="24"/></g>
        <path fill="none" stroke="#4B34B8" stroke-width="9" stroke-linecap="round" d="M82 116Q130 160 178 116"/>
        """);

    public static readonly Art Sooty = Monster("#5B5870", $"""
        {Eyes}<g fill="#22385C"><circle cx="82" cy="46" r="8"/><circle cx="178" cy="46" r="8"/></g>
        <ellipse cx="130" cy="130" rx="26" ry="20" fill="#2A2438"/>
        <g fill="#B9B6C9"><circle cx="130" cy="96" r="10"/><circle cx="146" cy="80" r="14"/><circle cx="128" cy="58" r="17"/></g>
        """);

    static Art Monster(string color, string face) => Art.Svg(260, 230, $"""
        <g fill="#6B52E0"><ellipse cx="86" cy="216" rx="34" ry="13"/><ellipse cx="174" cy="216" rx="34" ry="13"/></g>
        <path fill="{color}" stroke="#4B34B8" stroke-width="5" d="M12 130Q14 48 130 48Q246 48 248 130Q248 214 130 214Q12 214 12 130Z"/>
        {face}
        """);
}
