namespace Whale.Jumps.FallingFloors;

/// <summary>Pictures of the panda, its umbrella and the platforms. Platforms differ in shape as well as in colour.</summary>
static class Props
{
    public static readonly Art Panda = Art.Emoji("panda");
    public static readonly Art Umbrella = Art.Emoji("umbrella");

    public static readonly Art Plank = Art.Svg(340, 60, """
        <rect x="4" y="6" width="332" height="48" rx="20" fill="#E8A75A" stroke="#8A5A38" stroke-width="6"/>
        <rect x="10" y="11" width="320" height="14" rx="7" fill="#FFD08A"/>
        <path stroke="#B87A45" stroke-width="5" stroke-linecap="round" d="M114 32V50M228 32V50M30 40H80M146 40H196M256 40H308"/>
        """);

    /// <summary>A platform that moves from side to side, as its arrows show.</summary>
    public static readonly Art SlidingPlank = Art.Svg(340, 60, """
        <rect x="4" y="6" width="332" height="48" rx="24" fill="#4D96FF" stroke="#1F4E9E" stroke-width="6"/>
        <rect x="20" y="11" width="300" height="12" rx="6" fill="#A9CCFF"/>
        <path fill="none" stroke="#FFF" stroke-width="7" stroke-linecap="round" stroke-linejoin="round" d="M60 28L46 38L60 48M88 28L74 38L88 48M280 28L294 38L280 48M252 28L266 38L252 48"/>
        """);

    public static readonly Art Cushion = Art.Svg(340, 60, """
        <path fill="none" stroke="#4A5B74" stroke-width="7" stroke-linecap="round" d="M70 32L100 42L70 52M170 32L200 42L170 52M240 32L270 42L240 52"/>
        <rect x="20" y="46" width="300" height="11" rx="5" fill="#4A5B74"/>
        <rect x="4" y="4" width="332" height="32" rx="16" fill="#6FD36A" stroke="#2B8A3A" stroke-width="6"/><rect x="20" y="9" width="300" height="9" rx="4" fill="#C7F5B8"/>
        """);

    public static readonly Art Thistle = Art.Svg(340, 60, """
        <path fill="#FF8FA3" stroke="#8E1230" stroke-width="5" stroke-linejoin="round" d="M14 34L30 4L48 30L68 4L88 30L108 4L128 30L148 4L170 30L192 4L212 30L232 4L252 30L272 4L292 30L310 4L326 34Z"/>
        <rect x="4" y="26" width="332" height="30" rx="15" fill="#FF3B5C" stroke="#8E1230" stroke-width="6"/>
        """);

    /// <summary>Spikes that hang down from the upper edge of the screen.</summary>
    public static readonly Art Spikes = Art.Svg(205, 50, """
        <path fill="#7A4FD0" stroke="#3F2480" stroke-width="5" stroke-linejoin="round" d="M-5 -5H210V14L188 44L164 16L137 44L113 16L86 44L62 16L35 44L11 16L-5 30Z"/>
        """);

    /// <summary>The ceiling above the spikes. It is visible only in tall windows.</summary>
    public static readonly Art Ceiling = Art.Svg(240, 60, """
        <rect width="240" height="60" fill="#7A4FD0"/>
        <path stroke="#6A41BB" stroke-width="1.5" d="M0 44H240M0 28H240M0 12H240M20 60V44M60 60V44M100 60V44M140 60V44M180 60V44M220 60V44M40 44V28M80 44V28M120 44V28M160 44V28M200 44V28M20 28V12M60 28V12M100 28V12M140 28V12M180 28V12M220 28V12"/>
        """);

    /// <summary>Two stems of bamboo. The picture tiles vertically.</summary>
    public static readonly Art Bamboo = Art.Svg(240, 500, """
        <g stroke="#3F8F4A" stroke-width="5"><rect x="128" y="-10" width="34" height="520" fill="#8ED081"/><rect x="74" y="-10" width="46" height="520" fill="#6FBF6A"/></g>
        <g fill="#FFF" opacity="0.35"><rect x="82" width="9" height="500"/><rect x="135" width="7" height="500"/></g>
        <g fill="#4FA25A" stroke="#3F8F4A" stroke-width="4"><rect x="68" y="118" width="58" height="13" rx="6"/><rect x="68" y="368" width="58" height="13" rx="6"/><rect x="123" y="40" width="44" height="11" rx="5"/><rect x="123" y="290" width="44" height="11" rx="5"/></g>
        <g fill="#57B560" stroke="#2F7D3C" stroke-width="4" stroke-linejoin="round"><path d="M70 122Q30 84 4 100Q28 136 70 122Z"/><path d="M70 126Q42 136 22 172Q62 170 70 126Z"/><path d="M166 294Q206 254 234 270Q208 310 166 294Z"/><path d="M166 298Q196 308 216 346Q174 342 166 298Z"/></g>
        """);
}
