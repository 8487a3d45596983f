namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The guide hand taps an apple. The apple joins two other apples in the tray, and all three vanish.</summary>
sealed class TrayDemo : Demo
{
    const int SlotCount = 5;
    const float TileSize = 112;

    // Numbers of the pictures.
    const int Apple = 1;
    const int Banana = 2;
    const int Grapes = 3;

    // Times at which the tapped apple arrives in the tray, and has vanished, as fractions of the demo.
    const float ArrivalTime = 0.8f;
    const float VanishTime = 0.92f;

    /// <summary>Position of the apple that the hand taps.</summary>
    static readonly Vector2 ApplePosition = new(0, 90);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        var tray = Rect.Around(new Vector2(0, -110), new(640, 140));
        Tray.Draw(painter, tray, SlotCount);
        DrawTile(-250, Banana);
        DrawTile(-125, Grapes);
        DrawTile(125, Grapes);
        DrawTile(250, Banana);

        var appleSize = TileSize * (1 - Progress(ArrivalTime, VanishTime));
        if (appleSize > 1)
        {
            DrawApple(SlotPosition(0));
            DrawApple(SlotPosition(1));
            var flightProgress = Ease.InOut(Progress(PressEnd, ArrivalTime));
            DrawApple(Vector2.Lerp(ApplePosition, SlotPosition(2), flightProgress));
        }
        DrawHand(painter, ApplePosition);

        void DrawTile(float x, int type) => FaBlock.Draw(painter, Rect.Around(new(x, ApplePosition.Y), new(TileSize)), type, isDark: false);
        void DrawApple(Vector2 position) => FaBlock.Draw(painter, Rect.Around(position, new(appleSize)), Apple, isDark: false);
        Vector2 SlotPosition(int slot) => Tray.SlotArea(tray, slot, SlotCount).Center;
    }
}
