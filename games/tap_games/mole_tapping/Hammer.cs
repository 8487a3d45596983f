namespace Whale.TapGames.MoleTapping;

/// <summary>Is seen only while it strikes.</summary>
public sealed class Hammer : Component
{
    protected override void OnStart() => Node.Zoom = 0;

    public void Strike(Vector2 place)
    {
        this.StopTweens();
        (Node.Position2D, Node.Angle, Node.Zoom) = (place, 330, 1);
        this.TurnTo(385, 0.09f).Swing().Then(this.ScaleTo(0, 0.15f));
    }
}
