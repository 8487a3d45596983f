namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Makes a person sway and hop from one foot to the other.</summary>
sealed class Waddle : Component
{
    /// <summary>Speed of the swaying, in radians per second.</summary>
    const float SwaySpeed = 9;

    protected override void OnUpdate()
    {
        var (sway, _) = MathF.SinCos(Time.AnimationNow * SwaySpeed);
        Node.LocalAngle = sway * 5;
        Node.LocalPosition2D = new Vector2(0, MathF.Abs(sway) * 0.12f);
    }
}
