namespace Whale.Runners.TrunkRunner;

/// <summary>Colours of the valley. Each run picks a random season.</summary>
public sealed record Season(Color Ground, Color Hill, Color Leaves, Color Haze)
{
    public static Season[] All { get; } =
    [
        new(Ground: Color.Hex("#A5DC74"), Hill: Color.Hex("#93D066"), Leaves: Color.Hex("#4FB866"), Haze: Color.Hex("#D6F3FF")),
        new(Ground: Color.Hex("#CFC2F5"), Hill: Color.Hex("#C0B0EE"), Leaves: Color.Hex("#7F8FDB"), Haze: Color.Hex("#F1ECFF")),
        new(Ground: Color.Hex("#EAF5FF"), Hill: Color.Hex("#D9EBFA"), Leaves: Color.Hex("#86BFCB"), Haze: Color.Hex("#F4FAFF")),
    ];
}
