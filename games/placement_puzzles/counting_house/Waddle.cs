namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Makes a person sway and hop from one foot to the other.</summary>
sealed class Waddle : Component
{
    const float Steps = 9;

    protected override void OnUpdate()
    {
        var (sine, _) = MathF.SinCos((float)Time.Now * Steps);
        Node.LocalAngle = sine * 5;
        Node.LocalPosition2D = new Vector2(0, MathF.Abs(sine) * 0.12f);
    }
}
