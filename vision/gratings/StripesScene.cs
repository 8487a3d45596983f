namespace Whale.Vision.Gratings;

/// <summary>Shows a whale in front of static stripes. The child chooses how wide the stripes are.</summary>
public sealed class StripesScene : GameScene
{
    protected override void Build()
    {
        WorldPicture(Art.Emoji("spouting-whale"), 3);
        Backgrounds.AddChoiceOfStripes();
    }
}
