namespace Whale.TapGames.MoleTapping;

/// <summary>The hammer. It is visible only while it strikes. If it misses, it gets stuck in the ground for a moment.</summary>
public sealed class Hammer : Component
{
    public const float StuckSeconds = 0.5f;

    protected override void OnStart() => Node.UniformScale = 0;

    public void Strike(Vector2 position, bool hits)
    {
        this.StopTweens();
        (Node.Position2D, Node.LocalAngle, Node.UniformScale) = (position, 330, 1);
        var vanish = this.ScaleTo(0, 0.15f);
        if (hits)
        {
            this.TurnTo(25, 0.09f).PingPong().Then(vanish);
            return;
        }
        this.TurnTo(25, 0.09f).Then(this.TurnBy(-14, StuckSeconds / 3).PingPong()).Then(vanish);
    }
}
