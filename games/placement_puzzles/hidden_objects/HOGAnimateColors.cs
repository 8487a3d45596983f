namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Lets the scene's background fade slowly from one colour to the next, again and again.</summary>
public sealed class HOGAnimateColors : Component
{
    /// <summary>Seconds for which the background approaches the same colour.</summary>
    const float changeTime = 4;

    /// <summary>Rate per second at which the background approaches a colour.</summary>
    const float changeSpeed = 1;

    Backdrop backdrop = null!;
    int colorIndex;

    public required Color[] colorList;

    protected override void OnStart()
    {
        backdrop = World.Find<Backdrop>()!;
        Every(changeTime, AimAtNextColor);
    }

    void AimAtNextColor() => colorIndex = (colorIndex + 1) % colorList.Length;

    protected override void OnUpdate()
    {
        var coveredFraction = Smoothing.Fraction(changeSpeed, Time.Delta);
        var color = Color.Lerp(backdrop.Scenery.TopColor, colorList[colorIndex], coveredFraction);
        backdrop.Scenery = Scenery.Plain(color);
    }
}
