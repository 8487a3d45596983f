namespace Whale.Vision.Gratings;

/// <summary>Lets the child choose a moving grating, and shows a whale in front of it.</summary>
public sealed class GratingsScene : GameScene
{
    protected override void Build()
    {
        Sprite(Art.Emoji("spouting-whale"), 3);
        Backgrounds.ChoiceOfGratings();
    }
}
