namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Pictures of the seesaw and the lawn.</summary>
static class Props
{
    /// <summary>The striped beam of the seesaw, with two handles.</summary>
    public static readonly Art Beam = Art.Svg(800, 112, """
        <path fill="#4D6C9C" d="M258 10a8 8 0 0 1 8-8h44a8 8 0 0 1 0 16h-14v30h-16v-30h-14a8 8 0 0 1-8-8
            M482 10a8 8 0 0 1 8-8h44a8 8 0 0 1 0 16h-14v30h-16v-30h-14a8 8 0 0 1-8-8"/>
        <path fill="#D93F4E" d="M20 36H780A20 20 0 0 1 780 76H20A20 20 0 0 1 20 36"/>
        <path fill="#FF6B5E" d="M20 36H780A15 15 0 0 1 780 66H20A15 15 0 0 1 20 36"/>
        <path fill="#FFD23F" d="M60 36h60l10 30h-60ZM180 36h60l10 30h-60ZM300 36h60l10 30h-60ZM420 36h60l10 30h-60ZM540 36h60l10 30h-60ZM660 36h60l10 30h-60Z"/>
        """);

    public static readonly Art Stand = Art.Svg(200, 150, """
        <path fill="#2F72D6" d="M78 24A26 26 0 0 1 122 24L190 132A12 12 0 0 1 180 150H20A12 12 0 0 1 10 132Z"/>
        <path fill="#4D96FF" d="M78 24A26 26 0 0 1 106 14L132 150H20A12 12 0 0 1 10 132Z"/>
        <circle cx="100" cy="34" r="16" fill="#FFD23F"/>
        """);

    public static readonly Art Lawn = Art.Svg(400, 60, """
        <path fill="#7FCB5E" d="M0 30A200 30 0 0 1 400 30V60H0Z"/><path fill="#6DBB4E" d="M0 42A200 30 0 0 1 400 42V60H0Z"/>
        """);
}
