namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Shows the chosen field, and its surroundings out to the edges of the window.</summary>
public sealed class zmzqSoccerFieldBgController : Drawable
{
    Field field = Field.All[0];

    public zmzqSoccerFieldBgController() => Order = -10;

    protected override void OnCreate() => field = Field.All[Math.Clamp(Settings.GetInt("GameField"), 0, Field.All.Length - 1)];

    protected override void Draw(Painter painter)
    {
        painter.Fill(painter.Window, field.Around);
        field.Draw(painter);
    }
}
