namespace Whale.Runners.LaneCar;

/// <summary>Cars seen from above, with their front at the top, and the objects beside the road.</summary>
static class Props
{
    /// <summary>The child's car, with a star on its roof.</summary>
    public static readonly Art OwnCar = Car("#FF4D5E", edge: "#C92E42", sign: """
        <circle cx="50" cy="100" r="17" fill="#FFF"/>
        <path fill="#FF4D5E" d="M50 88L54 97L63 97L56 103L59 112L50 107L41 112L44 103L37 97L46 97Z"/>
        """);

    /// <summary>The other cars. The last one is an ambulance.</summary>
    public static readonly Art[] OtherCars =
    [
        Car("#4D96FF", edge: "#2F6FCB"),
        Car("#FFD23F", edge: "#D9A514"),
        Car("#7CC94F", edge: "#549A2E"),
        Car("#9B6DFF", edge: "#7446D6"),
        Car("#F4F7FF", edge: "#B9C6DC", sign: """
            <rect x="26" y="76" width="48" height="10" fill="#FF4D5E"/>
            <rect x="45" y="82" width="10" height="26" fill="#FF4D5E"/>
            <rect x="37" y="90" width="26" height="10" fill="#FF4D5E"/>
            """),
    ];

    /// <summary>Objects beside the road, and their widths.</summary>
    public static readonly (Art Look, float Width)[] Roadside =
    [
        (Art.Emoji("deciduous-tree"), 2.3f),
        (Art.Emoji("tulip"), 0.8f),
        (Art.Emoji("ewe"), 1.3f),
        (Art.Emoji("evergreen-tree"), 2.1f),
        (Art.Emoji("house-with-garden"), 2.4f),
        (Art.Emoji("sunflower"), 1),
        (Art.Emoji("deciduous-tree"), 2),
        (Art.Emoji("cow"), 1.5f),
        (Art.Emoji("mushroom"), 0.7f),
        (Art.Emoji("evergreen-tree"), 2.4f),
        (Art.Emoji("rooster"), 0.9f),
    ];

    /// <param name="sign">SVG code of a sign on the roof.</param>
    static Art Car(string color, string edge, string sign = "") => Art.Svg(100, 190, $"""
        <rect x="5" y="30" width="14" height="32" rx="6" fill="#2A3350"/><rect x="81" y="30" width="14" height="32" rx="6" fill="#2A3350"/>
        <rect x="5" y="128" width="14" height="32" rx="6" fill="#2A3350"/><rect x="81" y="128" width="14" height="32" rx="6" fill="#2A3350"/>
        <path fill="{edge}" d="M30 4H70Q90 4 90 30V160Q90 188 70 188H30Q10 188 10 160V30Q10 4 30 4Z"/>
        <path fill="{color}" d="M31 8H69Q85 8 85 32V156Q85 180 69 180H31Q15 180 15 156V32Q15 8 31 8Z"/>
        <path fill="#2E4468" d="M22 62Q50 46 78 62L72 80H28Z"/><path fill="#2E4468" d="M28 140H72L76 158Q50 168 24 158Z"/>
        <path fill="#8FD3FF" d="M27 63Q50 51 62 57L57 77H31Z"/>
        <circle cx="26" cy="16" r="6" fill="#FFF3B0"/><circle cx="74" cy="16" r="6" fill="#FFF3B0"/>
        {sign}
        """);
}
