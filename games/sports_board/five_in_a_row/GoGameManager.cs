namespace Whale.SportsBoard.FiveInARow;

/// <summary>
/// Runs the levels. The child moves first, and five stones in a row win. After a win, the next level has a stronger opponent. Despite the
/// name, the game isn't Go, but uses its board and its stones.
/// </summary>
public sealed class GoGameManager : BoardGame
{
    /// <summary>Factor by which <see cref="lostGames"/> is multiplied after each win.</summary>
    const float LossDecay = 0.8f;

    /// <summary>Seconds between a won game and the next level.</summary>
    public float victoryDelay = 3;

    public GoBoard board;
    public GoAIManager opponent;

    /// <summary>Number of lost games. Those before the last wins count less.</summary>
    float lostGames;

    public BoardState BoardState { get; private set; } = new();
    public Player CurrentPlayer { get; private set; }
    public int CurrentLevel { get; private set; } = 1;

    /// <summary>
    /// Difficulty level of the computer player. It is lower than <see cref="CurrentLevel"/> if the child has recently lost games.
    /// </summary>
    public int Strength => Math.Max(1, (int)MathF.Round(CurrentLevel - lostGames));

    protected override void ResetRound()
    {
        base.ResetRound();
        opponent.Stop();
        BoardState = new();
        board.ClearBoard();
        board.Node.Hide();
    }

    protected override void Begin()
    {
        board.Node.Show();
        stateText.Text = $"挑战：{CurrentLevel}";
        GiveTurnTo(Player.Black);
    }

    protected override void SwitchLevel(int level)
    {
        CurrentLevel = level;
        lostGames = 0; // The computer plays as well as this level demands.
        Play();
    }

    void GiveTurnTo(Player player)
    {
        CurrentPlayer = player;
        ShowTurn(isChildsTurn: player == Player.Black);
        if (player == Player.White) opponent.Answer(this);
    }

    /// <summary>
    /// Places a stone for the player whose turn it is. Does nothing if the intersection is occupied. During the computer's turn,
    /// <see cref="GoBoard"/> ignores touches, so the child can't place a stone for the computer.
    /// </summary>
    public void TryPlacePiece(int spot)
    {
        if (!IsPlaying || !BoardState.IsFree(spot)) return;
        BoardState.Place(spot, CurrentPlayer);
        board.PlacePiece(spot, CurrentPlayer);

        var winningStones = BoardState.FiveThrough(spot).ToArray();
        if (winningStones.Length > 0) EndWith(winningStones);
        else if (BoardState.IsFull) EndInDraw();
        else GiveTurnTo(BoardState.Other(CurrentPlayer));
    }

    void EndWith(int[] winningStones)
    {
        board.ShowFive(winningStones);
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
