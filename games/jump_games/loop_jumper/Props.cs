namespace Whale.Jumps.LoopJumper;

/// <summary>
/// Pictures of a prickly burr, which the hamster has to avoid, and of the stand that carries the hamster wheel. The burr is darker than the
/// wheel, so that it stands out.
/// </summary>
static class Props
{
    public static readonly Art Burr = Art.Svg(120, 120, """
        <path fill="#3A1F33" stroke="#FFF" stroke-width="4" stroke-linejoin="round" d="M60 2L70 26L90 10L90 35L116 34L97 54L118 68L93 73L102 97L77 89L70 116L55 94L36 112L35 86L8 90L25 69L2 56L27 47L14 24L40 31Z"/>
        <circle cx="60" cy="60" r="29" fill="#E8304A"/><circle cx="49" cy="57" r="6" fill="#FFF"/><circle cx="71" cy="57" r="6" fill="#FFF"/>
        <path fill="none" stroke="#FFF" stroke-width="5" stroke-linecap="round" d="M40 45L54 51M80 45L66 51M51 74Q60 67 69 74"/>
        """);

    public static readonly Art Stand = Art.Svg(800, 530, """
        <path fill="none" stroke="#7FA3C4" stroke-width="30" stroke-linecap="round" d="M400 60L150 500M400 60L650 500"/>
        <path fill="none" stroke="#C3DDF0" stroke-width="12" stroke-linecap="round" d="M394 62L146 498M394 62L646 498"/>
        <circle cx="400" cy="58" r="40" fill="#E8A75A" stroke="#8A5A38" stroke-width="8"/><circle cx="400" cy="58" r="12" fill="#8A5A38"/>
        """);
}
