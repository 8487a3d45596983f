namespace Whale.SportsBoard.FiveInARow;

/// <summary>The computer player, which has the white stones.</summary>
public sealed class GoAIManager : BoardGameOpponent
{
    public void Answer(GoGameManager game)
    {
        var strategy = new Strategy(new Position(game.Position), game.Strength, new Dice(Random.Range(0, int.MaxValue)));
        Answer(strategy.BestMove, game.TryPlacePiece);
    }
}
