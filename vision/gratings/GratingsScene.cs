namespace Whale.Vision.Gratings;

/// <summary>The choice of moving gratings, and something that stands before them.</summary>
public sealed class GratingsScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Icon("spouting-whale"), 3);
        Backgrounds.ChoiceOfGratings();
    }
}
