namespace Whale.SportsBoard;

/// <summary>A board game against the computer. It shows whose turn it is and how the game ended.</summary>
public abstract class BoardGame : Game
{
    /// <summary>Scale of a player's card while the other player has the turn.</summary>
    const float WaitingScale = 0.8f;

    /// <summary>Seconds for which the last move stays visible before the result page opens.</summary>
    const float LastMoveSeconds = 0.6f;

    /// <summary>Seconds for which the board stays visible after a win before the trophy covers it.</summary>
    const float TrophyDelay = 1.2f;

    /// <summary>The page after a lost game or a draw. A win has no page of its own.</summary>
    public Node resultPanel;

    public Node childCard;
    public Node computerCard;
    public Label stateText;
    public Label computerText;
    public Label resultText;
    public Picture winImage;
    public Picture resultFace;

    protected override void ResetRound() => winImage.Node.Hide();

    /// <summary>Highlights the player whose turn it is.</summary>
    protected void ShowTurn(bool isChildsTurn)
    {
        SetHighlighted(childCard, isChildsTurn);
        SetHighlighted(computerCard, !isChildsTurn);
    }

    static void SetHighlighted(Node player, bool isHighlighted)
    {
        player.StopTweens();
        if (!isHighlighted)
        {
            player.ScaleTo(WaitingScale, 0.2f);
            return;
        }
        player.UniformScale = 1;
        player.ScaleTo(1.08f, 0.5f).Ease(Ease.InOut).PingPong().Repeat();
    }

    /// <summary>Shows a trophy above the board after a won game, and then starts the next game.</summary>
    protected void WinAndContinue(float secondsUntilNextGame)
    {
        Win(next: Play, secondsUntilNextGame);
        winImage.Node.Show();
        winImage.Node.UniformScale = 0;
        winImage.ScaleTo(1, 0.4f).Delay(TrophyDelay).Ease(Ease.OutBack);
    }

    protected void Lose()
    {
        resultText.Text = "你输了！";
        resultFace.Art = Art.Emoji("person-frowning");
        Lose(resultPanel, after: LastMoveSeconds);
    }

    protected void EndInDraw()
    {
        resultText.Text = "平局！";
        resultFace.Art = Art.Emoji("handshake");
        End(resultPanel, LastMoveSeconds);
    }
}
