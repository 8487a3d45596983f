namespace Whale.Dichoptic.CountFruit;

/// <summary>An apple that flickers between two pictures. The apples of a tree don't switch at the same time.</summary>
public sealed class ShuFruit : Component
{
    public const float Size = 92;

    /// <summary>Despite the name, the seconds until the apple switches to its other picture.</summary>
    public required float switchSpeed;

    Picture imageComponent = null!;

    /// <summary>Whether the apple shows the first picture of <see cref="Props.Apples"/>, not the second.</summary>
    bool showsFirstPicture = true;

    protected override void OnStart()
    {
        imageComponent = Node.Get<Picture>()!;
        Every(switchSpeed, SwitchPicture, firstDelay: Random.Range(0, switchSpeed));
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }

    void SwitchPicture()
    {
        showsFirstPicture = !showsFirstPicture;
        imageComponent.Art = Props.Apples[showsFirstPicture ? 0 : 1];
    }

    /// <summary>Lets the apple fall off the tree after a right answer.</summary>
    public void Fall() => Node.MoveBy(new(0, -450), 0.6f).Ease(Ease.In).Delay(Random.Range(0, 0.3f));
}
