using Whale.SportsBoard.FlickSoccer;

namespace Whale.Tests.Games;

/// <summary>Flicks discs of the first team, which is the child's.</summary>
sealed class FlickSoccerPlayer(Play play, Dice dice)
{
    zmzqGlobalGameManager Match => play.Get<zmzqGlobalGameManager>();
    zmzqPlayerAI Team => Match.teams[0];

    /// <summary>Flicks a disc that is close to the ball and can push it straight towards the opponent's goal.</summary>
    /// <param name="finger">The object to which the child drags the disc. This method moves it to the right position first.</param>
    public void Shoot(SimulatedChild child, Node finger)
    {
        var ball = Match.ball.Node.Position2D;
        var middleOfGoal = new Vector2(17, -1);
        var toGoal = Vector2.Normalize(middleOfGoal - ball);
        var disc = Team.playerTeam.MaxBy(WorthOf)!;

        // The disc has to hit the ball on the side that is opposite to the goal.
        var hitPoint = ball - toGoal;
        var direction = Vector2.Normalize(hitPoint - disc.Node.Position2D);
        finger.Position2D = disc.Node.Position2D - 5 * direction; // pulls the disc back, as in a slingshot
        child.Drag(disc, finger);

        // Rates how straight the disc would push the ball towards the goal, minus a little for its distance.
        float WorthOf(zmzqplayerController disc)
        {
            var toBall = ball - disc.Node.Position2D;
            var straightness = Vector2.Dot(toGoal, Vector2.Normalize(toBall));
            return straightness - toBall.Length() / 20;
        }
    }

    /// <summary>Flicks any disc in any direction. See <see cref="Shoot"/>.</summary>
    public void ShootBlindly(SimulatedChild child, Node finger)
    {
        finger.Position2D = new(dice.Range(-15f, 15), dice.Range(-8f, 8));
        child.Drag(dice.Pick(Team.playerTeam), finger);
    }
}
