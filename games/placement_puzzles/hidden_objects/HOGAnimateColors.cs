namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Lets the scene's background fade slowly from one colour to the next.</summary>
public sealed class HOGAnimateColors : Component
{
    /// <summary>The colours of the background, one after the other.</summary>
    public required Color[] colorList;

    /// <summary>Seconds for which the background approaches the same colour. If it is 0, the colour never changes.</summary>
    public float changeTime = 4;

    /// <summary>Rate per second at which the background approaches a colour.</summary>
    public float changeSpeed = 1;

    /// <summary>Whether the first colour follows the last one. Otherwise, the background keeps the last one.</summary>
    public bool isLooping = true;

    Backdrop backdrop = null!;
    int colorIndex;

    protected override void OnStart()
    {
        backdrop = World.Find<Backdrop>()!;
        if (changeTime > 0) Every(changeTime, AimAtNextColor);
    }

    void AimAtNextColor()
    {
        var isLast = colorIndex == colorList.Length - 1;
        if (!isLast) colorIndex++;
        else if (isLooping) colorIndex = 0;
    }

    protected override void OnUpdate()
    {
        var coveredFraction = Smoothing.Fraction(changeSpeed, Time.Delta);
        var color = Color.Lerp(backdrop.Scenery.TopColor, colorList[colorIndex], coveredFraction);
        backdrop.Scenery = Scenery.Plain(color);
    }
}
