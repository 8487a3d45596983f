namespace Whale.SportsBoard.FiveInARow;

/// <summary>The rules and the way through the levels: the child begins, five in a row win, and whoever wins meets a better opponent.</summary>
public sealed class GoGameManager : BoardGame
{
    /// <summary>Seconds from a win to the next level.</summary>
    const float victoryDelay = 3;

    /// <summary>The share of the lost games that each win leaves.</summary>
    const float LossDecay = 0.8f;

    public GoBoard board;
    public GoAIManager opponent;

    public Position Position { get; private set; } = new();
    public Player CurrentPlayer { get; private set; }
    public int CurrentLevel { get; private set; } = 1;

    /// <summary>
    /// The level as which the computer plays: one lower for each game that the child has lost of late, so that they are a match for each
    /// other.
    /// </summary>
    public int Strength => Math.Max(1, (int)MathF.Round(CurrentLevel - lostGames));

    float lostGames;

    protected override void ResetRound()
    {
        base.ResetRound();
        opponent.Stop();
        Position = new();
        board.ClearBoard();
        board.Node.Hide();
    }

    protected override void Begin()
    {
        board.Node.Show();
        stateText.Text = $"挑战：{CurrentLevel}";
        GiveTurnTo(Player.Black);
    }

    void GiveTurnTo(Player player)
    {
        CurrentPlayer = player;
        ShowTurn(isChilds: player == Player.Black);
        if (player == Player.White) opponent.Answer(this);
    }

    /// <summary>Whoever's turn it is places a stone. Where there is one already, nothing happens.</summary>
    public void TryPlacePiece(int spot)
    {
        if (!IsPlaying || !Position.IsFree(spot)) return;
        Position.Place(spot, CurrentPlayer);
        board.PlacePiece(spot, CurrentPlayer);
        if (Position.FiveThrough(spot).ToArray() is { Length: > 0 } five) EndWith(five);
        else if (Position.IsFull) EndInDraw();
        else GiveTurnTo(Position.Other(CurrentPlayer));
    }

    void EndWith(int[] five)
    {
        board.ShowFive(five);
        if (CurrentPlayer == Player.White)
        {
            lostGames++;
            Lose();
            return;
        }
        CurrentLevel++;
        lostGames *= LossDecay;
        WinAndContinue(victoryDelay);
    }
}
