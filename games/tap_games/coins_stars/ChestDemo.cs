namespace Whale.TapGames.CoinsStars;

/// <summary>The guide hand holds the arrow button, and the chest moves under the star.</summary>
sealed class ChestDemo : Demo
{
    const float Caught = 0.8f;

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4E3A9E"));
        var chest = new Vector2(-230 + 280 * PressProgress, -80);
        if (LoopProgress < Caught) painter.Draw(Art.Emoji("star"), Rect.Around(new(50, float.Lerp(200, -40, LoopProgress / Caught)), new(100)));
        painter.Draw(LoopProgress < Caught ? Props.Chest : Props.GladChest, Rect.Around(chest, new(240, 204)));
        DrawButton(painter, new(330, -110), Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, new(330, -110));
    }
}
