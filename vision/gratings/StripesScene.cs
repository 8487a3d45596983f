namespace Whale.Vision.Gratings;

/// <summary>The choice of still stripes, and something that stands before them.</summary>
public sealed class StripesScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Icon("spouting-whale"), 3);
        Backgrounds.ChoiceOfStripes();
    }
}
