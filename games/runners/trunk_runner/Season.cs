namespace Whale.Runners.TrunkRunner;

/// <summary>Colours of the valley. Each run picks a random season.</summary>
public sealed record Season(Color Ground, Color Hill, Color Leaves, Color Haze)
{
    public static Season[] All { get; } =
    [
        new(Color.Hex("#A5DC74"), Color.Hex("#93D066"), Color.Hex("#4FB866"), Color.Hex("#D6F3FF")),
        new(Color.Hex("#CFC2F5"), Color.Hex("#C0B0EE"), Color.Hex("#7F8FDB"), Color.Hex("#F1ECFF")),
        new(Color.Hex("#EAF5FF"), Color.Hex("#D9EBFA"), Color.Hex("#86BFCB"), Color.Hex("#F4FAFF")),
    ];
}
