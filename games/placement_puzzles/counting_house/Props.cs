namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Pictures of the people and the house.</summary>
static class Props
{
    /// <summary>White and grey, so that it can be tinted.</summary>
    public static readonly Art Body = Art.Svg(100, 130, """
        <ellipse cx="34" cy="122" rx="15" ry="8" fill="#9A9A9A"/><ellipse cx="66" cy="122" rx="15" ry="8" fill="#9A9A9A"/>
        <ellipse cx="12" cy="84" rx="11" ry="15" fill="#D0D0D0"/><ellipse cx="88" cy="84" rx="11" ry="15" fill="#D0D0D0"/>
        <rect x="14" y="4" width="72" height="116" rx="36" fill="#FFF"/>
        """);

    public static readonly Art Face = Art.Svg(100, 130, """
        <ellipse cx="36" cy="42" rx="11" ry="13" fill="#FFF"/><ellipse cx="64" cy="42" rx="11" ry="13" fill="#FFF"/>
        <ellipse cx="36" cy="44" rx="6" ry="8" fill="#22385C"/><ellipse cx="64" cy="44" rx="6" ry="8" fill="#22385C"/>
        <g fill="#FF7A7A" opacity="0.5"><ellipse cx="29" cy="60" rx="6" ry="4"/><ellipse cx="71" cy="60" rx="6" ry="4"/></g>
        <path fill="none" stroke="#22385C" stroke-width="4" stroke-linecap="round" d="M42.5 63.4A8 7 0 0 0 57.5 63.4"/>
        """);

    public static readonly Art House = Art.Svg(300, 280, """
        <path fill="#C9634F" d="M214 20h34v90h-34Z"/>
        <path fill="#FFE9C4" d="M40 120L150 24L260 120V274Q260 280 254 280H46Q40 280 40 274Z"/>
        <path fill="#E9C48F" d="M40 250H260V274Q260 280 254 280H46Q40 280 40 274Z"/>
        <path fill="#B8733F" d="M110 280V202A40 40 0 0 1 190 202V280Z"/>
        <path fill="#4B2F25" d="M119 280V204A31 31 0 0 1 181 204V280Z"/>
        <path fill="#FFF" d="M56 170h42v44h-42ZM202 170h42v44h-42Z"/>
        <path fill="#7CCBF5" d="M61 175h14v34h-14ZM79 175h14v34h-14ZM207 175h14v34h-14ZM225 175h14v34h-14Z"/>
        <circle cx="150" cy="106" r="24" fill="#FFF"/><circle cx="150" cy="106" r="18" fill="#7CCBF5"/>
        <path fill="#FF5A4F" d="M150 6Q156 6 162 11L294 126Q302 136 292 144Q283 152 273 144L150 38L27 144Q17 152 8 144Q-2 136 6 126L138 11Q144 6 150 6Z"/>
        """);
}
