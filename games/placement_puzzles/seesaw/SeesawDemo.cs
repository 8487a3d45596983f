namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>
/// Shows a seesaw with one animal on one side and three on the other. The guide hand taps the button for the side with more animals.
/// </summary>
sealed class SeesawDemo(Art[] animals) : Demo
{
    const float AnimalSize = 96;

    protected override void Draw(Painter painter)
    {
        var singleAnimal = animals[Repetition * 2 % animals.Length];
        var frequentAnimal = animals[(Repetition * 2 + 1) % animals.Length];
        // Side with more animals: 1 for right, -1 for left.
        var heavySide = Repetition % 2 == 0 ? 1 : -1;

        painter.RoundedRect(Area, Theme.Radius, Theme.Mist);
        painter.Draw(Props.Stand, Rect.Around(new(0, -20), new(170, 127)));

        var tiltProgress = Ease.Smooth(Math.Clamp(LoopProgress * 5, 0, 1));
        painter.SetOrigin(new(0, 45), -12 * heavySide * tiltProgress);
        painter.Draw(singleAnimal, Rect.Around(new(-260 * heavySide, 60), new(AnimalSize)));
        for (var i = 0; i < 3; i++) painter.Draw(frequentAnimal, Rect.Around(new((170 + i * 80) * heavySide, 60), new(AnimalSize)));
        painter.Draw(Props.Beam, Rect.Around(Vector2.Zero, new(780, 109)));

        painter.SetOrigin(Vector2.Zero);
        DrawButton(painter, singleAnimal, new(-300 * heavySide, -130), isChosen: false);
        DrawButton(painter, frequentAnimal, new(300 * heavySide, -130), isChosen: IsPressing);
        DrawHand(painter, new(300 * heavySide, -140));
    }

    static void DrawButton(Painter painter, Art animal, Vector2 position, bool isChosen)
    {
        var area = Rect.Around(position, new(140));
        if (isChosen) painter.RoundedRect(area.Grown(10), 50, Theme.Yellow);
        painter.RoundedRect(area, 40, Theme.White);
        painter.Draw(animal, area.Grown(-20));
    }
}
