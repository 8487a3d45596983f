namespace Whale.Kit.Showcase;

/// <summary>The player drags fruits into the basket and sea animals into the sea.</summary>
public sealed class SortScene : GameScene
{
    static readonly string[] Fruits = ["red-apple", "banana", "grapes", "pear"];
    static readonly string[] Animals = ["tropical-fish", "octopus", "crab", "blowfish"];

    protected override Scenery Scenery => Scenery.Beach;

    protected override void Build()
    {
        Text("把水果放进篮子，把小动物送回大海。").At(Anchor.Top);
        var basket = Picture(Art.Emoji("basket"), 340).At(-600, -330);
        var sea = Picture(Art.Emoji("water-wave"), 340).At(600, -330);
        var positions = World.Random.Scatter(8, new Rect(new(-900, -40), new(900, 340)), gap: 230);
        foreach (var (name, position) in Fruits.Concat(Animals).Zip(positions))
        {
            var home = Fruits.Contains(name) ? basket : sea;
            var picture = Picture(Art.Emoji(name), 170).At(position.X, position.Y);
            picture.OnDrop([basket, sea], goal => TryTake(picture, goal, isRight: goal == home));
        }
    }

    /// <summary>Puts a picture where it belongs. Returns false if it doesn't belong there, so that it moves back.</summary>
    static bool TryTake(Picture picture, Picture goal, bool isRight)
    {
        if (!isRight)
        {
            goal.MarkWrong();
            return false;
        }

        goal.MarkCorrect();
        picture.Node.Destroy();
        return true;
    }
}
