namespace Whale.TapGames.TapBird;

/// <summary>Despite the name of the class, this is a star that the bird collects.</summary>
public sealed class Pipe : Component
{
    protected override void OnStart() => this.MoveBy(new(0, 0.25f), 0.7f).Ease(Ease.InOut).PingPong().Repeat();

    public void Vanish()
    {
        this.ShowBurst();
        Node.Destroy();
    }
}
