namespace Whale.Jumps.ColourJump;

/// <summary>Pictures of the jellyfish, its rock, and the animals that it has to avoid.</summary>
static class Props
{
    public static readonly Art[] Decorations = [Art.Emoji("coral"), Art.Emoji("seedling"), Art.Emoji("spiral-shell")];

    public static readonly Art Jellyfish = Art.Svg(140, 140, """
        <path fill="none" stroke="#F28A1C" stroke-width="9" stroke-linecap="round" d="M36 82Q26 104 38 118M60 86Q52 110 62 130M82 86Q92 110 80 130M104 82Q116 104 102 118"/>
        <path fill="#FFD94A" stroke="#B65D00" stroke-width="5" stroke-linejoin="round" d="M12 74Q10 12 70 10Q130 12 128 74Q120 92 106 80Q94 94 82 82Q70 94 58 82Q46 94 34 80Q20 92 12 74Z"/>
        <path fill="#FFF2B0" d="M26 52Q32 24 58 22Q62 30 48 36Q36 42 34 56Q28 60 26 52Z"/>
        <circle cx="50" cy="60" r="7" fill="#22385C"/><circle cx="90" cy="60" r="7" fill="#22385C"/><circle cx="52" cy="57" r="2.4" fill="#FFF"/><circle cx="92" cy="57" r="2.4" fill="#FFF"/>
        <path fill="none" stroke="#22385C" stroke-width="4" stroke-linecap="round" d="M62 68Q70 76 78 68"/><ellipse cx="38" cy="70" rx="7" ry="4" fill="#FF9E6E"/><ellipse cx="102" cy="70" rx="7" ry="4" fill="#FF9E6E"/>
        """);

    public static readonly Art Urchin = Art.Svg(120, 120, """
        <path fill="#C22A68" stroke="#6B1039" stroke-width="4" stroke-linejoin="round" d="M60 2L70 28L90 10L89 37L116 34L96 54L118 68L92 72L102 97L77 87L70 116L56 92L36 112L36 84L8 90L26 68L2 56L28 48L14 24L40 32Z"/>
        <circle cx="60" cy="60" r="27" fill="#FF5D8F" stroke="#6B1039" stroke-width="4"/><circle cx="51" cy="57" r="5" fill="#3A0A22"/><circle cx="69" cy="57" r="5" fill="#3A0A22"/>
        <path fill="none" stroke="#3A0A22" stroke-width="4" stroke-linecap="round" d="M44 47L55 51M76 47L65 51M53 71Q60 66 67 71"/>
        """);

    /// <summary>A pufferfish that faces left. Its angry face warns the child not to touch it.</summary>
    public static readonly Art Pufferfish = Art.Svg(150, 124, """
        <path fill="#C22A68" stroke="#6B1039" stroke-width="4" stroke-linejoin="round" d="M104 62L144 34Q134 62 144 90Z"/>
        <path fill="#C22A68" stroke="#6B1039" stroke-width="4" stroke-linejoin="round" d="M119 62L105 52L113 37L96 35L98 17L81 22L75 6L62 18L49 6L43 22L26 17L28 35L11 37L19 52L5 62L19 72L11 87L28 89L26 107L43 102L49 118L62 106L75 118L81 102L98 107L96 89L113 87L105 72Z"/>
        <circle cx="62" cy="62" r="39" fill="#FF7A45" stroke="#6B1039" stroke-width="4"/><path fill="#FFE3C7" d="M28 74Q62 92 96 74Q84 99 62 99Q40 99 28 74Z"/>
        <circle cx="40" cy="55" r="9" fill="#FFF"/><circle cx="70" cy="55" r="9" fill="#FFF"/><circle cx="38" cy="57" r="5" fill="#3A0A22"/><circle cx="67" cy="57" r="5" fill="#3A0A22"/>
        <path fill="none" stroke="#3A0A22" stroke-width="6" stroke-linecap="round" d="M27 40L48 48M83 40L61 48M44 80Q54 71 65 80"/>
        """);

    public static readonly Art Rock = Art.Svg(600, 130, """
        <path fill="#8C9BB5" stroke="#4C5B78" stroke-width="7" stroke-linejoin="round" d="M20 126Q0 70 70 44Q110 10 190 18Q300 4 420 18Q500 14 530 48Q600 70 580 126Z"/>
        <path fill="#B9C6DA" d="M60 66Q110 30 190 34Q300 20 410 34Q330 44 220 46Q120 48 60 66Z"/><path fill="#6FD36A" d="M120 30Q150 0 180 24Q210 2 230 22Q180 34 120 30Z"/>
        """);
}
