namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>The guide hand taps the object that is shown above the pile.</summary>
sealed class HeapDemo : Demo
{
    const int Rows = 3;
    const int Columns = 9;

    /// <summary>Width of an object.</summary>
    const float Width = 78;

    /// <summary>Index of the wanted object in <see cref="ObjectKind.All"/>. The pile consists of the objects after this one.</summary>
    const int WantedKind = 11;

    /// <summary>Number of kinds in the pile, apart from the wanted one.</summary>
    const int OtherKinds = 21;

    /// <summary>Places of the wanted object in the pile, one for each repetition.</summary>
    static readonly int[] WantedPlaces = [13, 21, 6];

    /// <summary>The demo doesn't return during a round, because a child may search for a long time without tapping.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, HiddenObjectsScene.GroundColors[0]);
        painter.RoundedRect(Rect.Around(new(0, 120), new(130, 110)), 40, Theme.White);
        painter.Draw(ObjectKind.All[WantedKind].Art, Rect.Around(new(0, 120), new(90)));

        var wantedPlace = WantedPlaces[Repetition % WantedPlaces.Length];
        var isFound = PressProgress > 0.5f;
        for (var place = 0; place < Rows * Columns; place++)
        {
            if (place == wantedPlace && isFound) continue;
            // Steps of 5 keep objects of the same kind apart.
            var otherKind = WantedKind + 1 + (place * 5) % OtherKinds;
            var kind = ObjectKind.All[place == wantedPlace ? WantedKind : otherKind];
            // An angle between -30 and 30 degrees that looks random, but stays the same in each frame.
            var angle = (place * 77) % 60 - 30;
            painter.SetOrigin(PositionOf(place), angle);
            painter.Draw(kind.Art, Rect.Around(default, new(Width)));
        }
        painter.SetOrigin(default);
        DrawHand(painter, PositionOf(wantedPlace));
    }

    static Vector2 PositionOf(int place)
    {
        var column = place % Columns;
        var row = place / Columns;
        return new((column - (Columns - 1) / 2f) * 92, 20 - row * 82);
    }
}
