namespace Whale.Runners.TortoiseHare;

static class Props
{
    /// <summary>A tortoise that faces right. Its shell is pale, so that it looks bright through the red and the blue lens.</summary>
    public static readonly Art Tortoise = Art.Svg(110, 66, """
        <g fill="#9CCB6A">
            <ellipse cx="96" cy="34" rx="13" ry="12"/><ellipse cx="5" cy="50" rx="5" ry="3"/>
            <rect x="14" y="46" width="18" height="19" rx="7"/><rect x="62" y="46" width="18" height="19" rx="7"/>
        </g>
        <path fill="#FFF3D6" d="M6 51A41 49 0 0 1 88 51Z"/>
        <path fill="none" stroke="#7A8A4A" stroke-width="4" d="M35.6 6L28 50M47 6V50M58.4 6L66 50M6.6 42.5A41 20 0 0 1 87.4 42.5"/>
        <circle cx="100" cy="31" r="2.8" fill="#22283A"/>
        """);
}
