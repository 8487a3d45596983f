namespace Whale.TapGames.CoinsStars;

/// <summary>The guide hand holds the arrow button, and the chest moves under the star.</summary>
sealed class ChestDemo : Demo
{
    /// <summary>The chest catches the star after this fraction of the demo.</summary>
    const float CatchProgress = 0.8f;

    static readonly Vector2 ButtonPosition = new(330, -110);

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4E3A9E"));
        var isCaught = LoopProgress >= CatchProgress;
        if (!isCaught)
        {
            var starY = float.Lerp(200, -40, LoopProgress / CatchProgress);
            painter.Draw(Art.Emoji("star"), Rect.Around(new(50, starY), new(100)));
        }
        var chestPosition = new Vector2(-230 + 280 * PressProgress, -80);
        painter.Draw(isCaught ? Props.HappyChest : Props.Chest, Rect.Around(chestPosition, new(240, 204)));
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }
}
