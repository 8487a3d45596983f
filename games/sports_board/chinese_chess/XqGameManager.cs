namespace Whale.SportsBoard.ChineseChess;

/// <summary>Lets Red and Black move alternately, until one side has no legal move or neither side can win.</summary>
public sealed class XqGameManager : BoardGame
{
    /// <summary>Seconds for which the warning is visible that a general is in check.</summary>
    public float checkWarningDuration = 1;

    /// <summary>Seconds between a won game and the next one.</summary>
    public float autoRestartDelay = 4;

    public XqBoardManager board;
    public XqAIPlayer opponent;

    /// <summary>Label that warns a player that their general is in check.</summary>
    public Label checkWarningText;

    public BoardState BoardState { get; private set; } = BoardState.Start;
    public XqPieceColor CurrentTurn { get; private set; }

    public XqPieceColor ChildsColor => XqRuleEngine.Other(opponent.AIColor);

    /// <summary>Whether a person may move a piece now. If the computer is disabled, two people take turns.</summary>
    public bool IsChildsTurn => IsPlaying && !IsComputersTurn;

    bool IsComputersTurn => opponent.IsEnabled && CurrentTurn == opponent.AIColor;

    protected override void ResetRound()
    {
        base.ResetRound();
        opponent.Stop();
        BoardState = BoardState.Start;
        board.Node.Hide();
        checkWarningText.Node.Hide();
    }

    protected override void Begin()
    {
        board.Node.Show();
        board.InitializeBoard(BoardState);
        computerText.Text = $"{opponent.Difficulty}级";
        Sound.Play(Sounds.Go);
        GiveTurnTo(XqPieceColor.Red);
    }

    /// <param name="level">Difficulty of the computer player. Above the highest one, the highest one applies.</param>
    protected override void SwitchLevel(int level)
    {
        opponent.Difficulty = level;
        Play();
    }

    /// <summary>Makes a legal move for the side whose turn it is.</summary>
    public void MakeMove(Move move)
    {
        BoardState = BoardState.After(move);
        board.MovePiece(move);
        CheckGameState(XqRuleEngine.Other(CurrentTurn));
    }

    /// <summary>Ends the game if it is decided. Otherwise, gives the turn to the next side.</summary>
    void CheckGameState(XqPieceColor next)
    {
        var canMove = XqRuleEngine.GetPossibleMoves(BoardState, next).Any();
        if (!canMove) EndWithLossOf(next);
        else if (XqRuleEngine.IsDraw(BoardState, ChildsColor)) EndInDraw();
        else GiveTurnTo(next);
    }

    void GiveTurnTo(XqPieceColor color)
    {
        CurrentTurn = color;
        var side = color == XqPieceColor.Red ? "红方" : "黑方";
        stateText.Text = $"{side}回合";
        ShowTurn(isChildsTurn: color == ChildsColor);
        if (IsComputersTurn) opponent.Answer(this);
        else if (XqRuleEngine.IsInCheck(BoardState, color)) WarnOfCheck(side);
    }

    void WarnOfCheck(string side)
    {
        checkWarningText.Text = $"{side}被将军!";
        board.ShowCheck(CurrentTurn);
        checkWarningText.ShowBriefly(checkWarningDuration);
        Sound.Play(Sounds.Knock);
    }

    void EndWithLossOf(XqPieceColor loser)
    {
        board.ShowFallOfGeneral(loser);
        var hasComputerWon = opponent.IsEnabled && loser == ChildsColor;
        if (hasComputerWon)
        {
            Lose();
            return;
        }
        if (opponent.IsEnabled) opponent.CountWinOfChild();
        WinAndContinue(autoRestartDelay);
    }
}
