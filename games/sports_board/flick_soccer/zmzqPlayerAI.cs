namespace Whale.SportsBoard.FlickSoccer;

/// <summary>One side of a match: its discs, its turn and what it has done.</summary>
public sealed class zmzqPlayerAI : Component
{
    const float baseShootTime = 15;

    /// <summary>A stronger flick is a shot, a weaker one a pass.</summary>
    const float ShotStrength = 15;

    public required string playerName;

    /// <summary>1 for the side that plays to the right, -1 for the other one.</summary>
    public required int direction;

    public required int playerFlag;
    public required bool isHuman;

    /// <summary>The goalkeeper is the first.</summary>
    public required zmzqplayerController[] playerTeam;

    /// <summary>Whether one of its discs may be flicked now.</summary>
    public bool canShoot;

    /// <summary>How much of the time for the turn is left, from 1 to 0.</summary>
    public float timeLeft = 1;

    public int goals, passes, shoots, shootsToGate;

    public TeamSettings settings => zmzqTeamsManager.getTeamSettings(playerFlag);
    public float shootTime => baseShootTime + settings.Time;

    public void changeFormation(int formation, float speed)
    {
        for (var i = 0; i < playerTeam.Length; i++)
            playerTeam[i].goToPosition(zmzqFormationManager.getPositionInFormation(formation, i) * new Vector2(direction, 1), speed);
    }

    public void CountFlick(float strength)
    {
        if (strength > ShotStrength) shoots++;
        else passes++;
    }

    /// <summary>What comes near the goal was no pass, however weak.</summary>
    public void CountShotOnGoal()
    {
        shootsToGate++;
        if (shoots < shootsToGate && passes > 0) (shoots, passes) = (shoots + 1, passes - 1);
    }
}
