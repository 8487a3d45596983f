namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Draws the chosen field, or a random one in a tournament. Its surroundings extend to the edges of the window.</summary>
public sealed class zmzqSoccerFieldBgController : Drawable
{
    Field field = Field.All[0];

    public zmzqSoccerFieldBgController() => Order = -10;

    protected override void OnCreate()
    {
        var isTournament = Settings.GetInt("IsTournament") == 1;
        field = isTournament ? Random.Pick(Field.All) : Field.All[Settings.GetChoice("GameField", Field.All.Length)];
    }

    protected override void Draw(Painter painter)
    {
        painter.Fill(painter.Window, field.Surroundings);
        field.Draw(painter);
    }
}
