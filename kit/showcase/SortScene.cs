namespace Whale.Kit.Showcase;

/// <summary>What grows on land is dragged into the basket, and what swims into the sea.</summary>
public sealed class SortScene : GameScene
{
    static readonly string[] Fruits = ["red-apple", "banana", "grapes", "pear"];
    static readonly string[] Animals = ["tropical-fish", "octopus", "crab", "blowfish"];

    protected override Scenery Scenery => Scenery.Beach;

    protected override void Build()
    {
        Text("把水果放进篮子，把小动物送回大海。").At(Place.Top);
        var (basket, sea) = (Picture(Art.Icon("basket"), 340).At(-600, -330), Picture(Art.Icon("water-wave"), 340).At(600, -330));
        var places = World.Random.Scatter(8, new Rect(new(-900, -40), new(900, 340)), gap: 230);
        foreach (var (name, place) in Fruits.Concat(Animals).Zip(places))
        {
            var home = Fruits.Contains(name) ? basket : sea;
            var thing = Picture(Art.Icon(name), 170).At(place.X, place.Y);
            thing.OnDrop([basket, sea], goal => Take(thing, goal, isRight: goal == home));
        }
    }

    static bool Take(Picture thing, Picture goal, bool isRight)
    {
        if (isRight)
        {
            goal.Accept();
            thing.Node.Destroy();
        }
        else goal.Refuse();
        return isRight;
    }
}
