namespace Whale.TapGames.CoinsStars;

/// <summary>Pictures of a treasure chest on a cloud, with a calm or a happy face.</summary>
static class Props
{
    public static readonly Art Chest = Draw("""
        <circle cx="94" cy="106" r="9" fill="#22385C"/><circle cx="146" cy="106" r="9" fill="#22385C"/>
        <circle cx="97" cy="102" r="3" fill="#FFF"/><circle cx="149" cy="102" r="3" fill="#FFF"/>
        <path fill="none" stroke="#22385C" stroke-width="6" stroke-linecap="round" d="M108 122Q120 132 132 122"/>
        """);

    public static readonly Art HappyChest = Draw("""
        <path fill="none" stroke="#22385C" stroke-width="7" stroke-linecap="round" d="M84 108Q94 94 104 108M136 108Q146 94 156 108"/>
        <path fill="#8C1F3F" stroke="#22385C" stroke-width="5" stroke-linejoin="round" d="M104 116H136Q134 136 120 136Q106 136 104 116Z"/>
        """);

    static Art Draw(string face) => Art.Svg(240, 204, $"""
        <path fill="#A8622C" stroke="#22385C" stroke-width="6" stroke-linejoin="round" d="M44 66Q48 14 120 14Q192 14 196 66Z"/>
        <path fill="#FFD23F" d="M56 62Q60 26 120 26Q180 26 184 62Z" opacity="0.35"/>
        <ellipse cx="120" cy="68" rx="72" ry="15" fill="#5B2F12"/>
        <g fill="#FFD23F" stroke="#D98A12" stroke-width="4"><circle cx="82" cy="68" r="15"/><circle cx="112" cy="62" r="17"/>
        <circle cx="144" cy="66" r="16"/><circle cx="168" cy="71" r="12"/></g>
        <path fill="#C97A3A" stroke="#22385C" stroke-width="6" stroke-linejoin="round" d="M38 74H202L194 152H46Z"/>
        <path fill="#FFD23F" stroke="#22385C" stroke-width="4" d="M38 74H202L201 87H39ZM58 87H72L76 150H62ZM182 87H168L164 150H178Z"/>
        <ellipse cx="82" cy="122" rx="9" ry="6" fill="#FF8FA3"/><ellipse cx="158" cy="122" rx="9" ry="6" fill="#FF8FA3"/>
        {face}
        <path fill="#FFF" stroke="#BCD3EA" stroke-width="5" d="M34 196Q4 194 8 168Q14 148 38 152Q48 132 74 142Q92 128 116 142Q140 126 160 144Q188 132 200 154Q228 150 232 172Q232 196 204 196Z"/>
        """);
}
