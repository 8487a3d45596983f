namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose static stripes, and shows a whale in front of them.</summary>
public sealed class StripesScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Emoji("spouting-whale"), 3);
        Backgrounds.ChoiceOfStripes();
    }
}
