namespace Whale.Vision.Gratings;

/// <summary>The choice of still stripes, with a whale in front of them.</summary>
public sealed class StripesScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Icon("spouting-whale"), 3);
        Backgrounds.ChoiceOfStripes();
    }
}
