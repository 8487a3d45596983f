namespace Whale.Vision.Gratings;

/// <summary>Shows a whale in front of moving patterns. The child chooses how fine the patterns are.</summary>
public sealed class GratingsScene : GameScene
{
    protected override void Build()
    {
        WorldPicture(Art.Emoji("spouting-whale"), 3);
        Backgrounds.AddChoiceOfGratings();
    }
}
