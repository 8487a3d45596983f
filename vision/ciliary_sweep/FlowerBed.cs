using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>
/// Whoever travels in the ball fetches a flower at each end and plants it at the other. Nothing but the ball moves meanwhile, so that the
/// eyes stay with it.
/// </summary>
public sealed class FlowerBed : Component
{
    const float Size = 0.9f, Height = -3.7f;

    /// <summary>From the middle to the first flower on each side, and from one to the next.</summary>
    const float First = 5.5f, Gap = 0.62f;

    /// <summary>What each of those who travel brings.</summary>
    static readonly Art[] Kinds = [.. new[] { "tulip", "sunflower", "hibiscus", "mushroom" }.Select(Art.Icon)];

    Picture? carried;
    int planted;

    /// <summary>An empty bed, and the first flower is on its way.</summary>
    public void Begin(Ball ball)
    {
        foreach (var flower in Node.Children) flower.Destroy();
        planted = 0;
        if (!carried) carried = ball.Node.AddChild("Flower").At(0.5f, 0.65f).Sprite(Kinds[0], Size);
        carried.Art = Kinds[ball.Passenger % Kinds.Length];
    }

    /// <summary>The ball has reached an end.</summary>
    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public void Plant(float side)
    {
        var place = new Vector2(side * (First - planted / 2 * Gap), Height + Dice.Of(planted, 0) * 0.3f);
        var flower = Node.AddChild("Flower").At(place.X, place.Y).Sprite(carried!.Art!, Size).Node;
        flower.Zoom = 0;
        flower.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        carried.Pop();
        Sound.Play(Sounds.Pop, 0.5f);
        planted++;
    }
}
