namespace Whale.Dichoptic.FriendEggs;

/// <summary>Shows an animal and four eggs. A hand taps the egg with the same colours as the animal.</summary>
sealed class EggDemo : Demo
{
    static readonly Vector2[] Eggs = [new(-300, 90), new(300, 90), new(-300, -110), new(300, -110)];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#9ADB78"));
        var (animal, egg) = Friends.All[Repetition % Friends.All.Length];
        var right = Repetition * 3 % Eggs.Length;
        painter.Draw(animal, Rect.Around(default, new(220)));
        for (var i = 0; i < Eggs.Length; i++)
        {
            if (i != right) painter.Draw(Friends.PinkEgg, Rect.Around(Eggs[i], new(120, 156)));
            else if (PressProgress < 1) painter.Draw(egg, Rect.Around(Eggs[i], new(120, 156)));
            else painter.Draw(animal, Rect.Around(Eggs[i], new(140)));
        }
        DrawHand(painter, Eggs[right]);
    }
}
