namespace Whale.Vision.Gratings;

/// <summary>The choice of moving gratings, with a whale in front of them.</summary>
public sealed class GratingsScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Icon("spouting-whale"), 3);
        Backgrounds.ChoiceOfGratings();
    }
}
