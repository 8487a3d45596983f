namespace Whale.Dichoptic.FriendEggs;

/// <summary>Shows an animal and four eggs. A hand taps the egg with the same colours as the animal.</summary>
sealed class EggDemo : Demo
{
    /// <summary>Positions of the eggs, in the order in which the matching egg visits them.</summary>
    static readonly Vector2[] EggPositions = [new(-300, 90), new(300, -110), new(-300, -110), new(300, 90)];

    static readonly Vector2 EggSize = new(120, 156);

    protected override void Draw(Painter painter)
    {
        // Each repetition of the demo shows another animal, and its egg lies in another place.
        var (animal, matchingEgg) = Friends.All[Repetition % Friends.All.Length];
        var matchingPosition = EggPositions[Repetition % EggPositions.Length];
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#9ADB78"));
        painter.Draw(animal, Rect.Around(default, new(220)));

        var isHatched = PressProgress == 1;
        foreach (var position in EggPositions)
        {
            if (position != matchingPosition) painter.Draw(Friends.PinkEgg, Rect.Around(position, EggSize));
            else if (isHatched) painter.Draw(animal, Rect.Around(position, new(140)));
            else painter.Draw(matchingEgg, Rect.Around(position, EggSize));
        }
        DrawHand(painter, matchingPosition);
    }
}
