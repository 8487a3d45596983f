namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>
/// Shows a seesaw with one animal on one side and three on the other. The guide hand taps the button for the side with more animals.
/// </summary>
sealed class SeesawDemo(Art[] animals) : Demo
{
    const float AnimalSize = 96;

    protected override void Draw(Painter painter)
    {
        var (few, many) = (animals[Repetition * 2 % animals.Length], animals[(Repetition * 2 + 1) % animals.Length]);
        var direction = Repetition % 2 == 0 ? 1 : -1;
        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.Draw(Props.Stand, Rect.Around(new(0, -20), new(170, 127)));

        painter.SetOrigin(new(0, 45), -12 * direction * Ease.Smooth(Math.Clamp(LoopProgress * 5, 0, 1)));
        painter.Draw(few, Rect.Around(new(-260 * direction, 60), new(AnimalSize)));
        for (var i = 0; i < 3; i++) painter.Draw(many, Rect.Around(new((170 + i * 80) * direction, 60), new(AnimalSize)));
        painter.Draw(Props.Beam, Rect.Around(Vector2.Zero, new(780, 109)));

        painter.SetOrigin(Vector2.Zero);
        DrawButton(painter, few, new(-300 * direction, -130), false);
        DrawButton(painter, many, new(300 * direction, -130), IsTapping);
        DrawHand(painter, new(300 * direction, -140));
    }

    static void DrawButton(Painter painter, Art animal, Vector2 at, bool isChosen)
    {
        var area = Rect.Around(at, new(140));
        if (isChosen) painter.RoundedRect(area.Grown(10), 50, Theme.Yellow);
        painter.RoundedRect(area, 40, Theme.White);
        painter.Draw(animal, area.Grown(-20));
    }
}
