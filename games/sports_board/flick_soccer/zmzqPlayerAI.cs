namespace Whale.SportsBoard.FlickSoccer;

/// <summary>One team of a match, with its discs and its results. Despite the name, its player can be a human.</summary>
public sealed class zmzqPlayerAI : Component
{
    /// <summary>Strength above which a flick counts as a shot. Weaker flicks count as passes.</summary>
    const float MaxPassStrength = 15;

    public required string playerName;

    /// <summary>1 for a team that attacks to the right, -1 for one that attacks to the left.</summary>
    public required int direction;

    /// <summary>Index of the team's country in <see cref="zmzqTeamsManager.Countries"/>.</summary>
    public required int playerFlag;
    public required bool isHuman;

    /// <summary>The discs of this team. The first one is the goalkeeper.</summary>
    public required zmzqplayerController[] playerTeam;

    /// <summary>Whether one of the discs may be flicked now.</summary>
    public bool canShoot;

    /// <summary>Remaining time for this turn, as a fraction that falls from 1 to 0.</summary>
    public float timeLeft = 1;

    public int goals;
    public int passes;
    public int shots;
    public int shotsOnGoal;

    public TeamSettings settings => zmzqTeamsManager.getTeamSettings(playerFlag);

    /// <summary>Seconds that the team has for each turn.</summary>
    public float shootTime => World.Find<zmzqUnifiedSceneManager>()!.baseShootTime + settings.Time;

    public void changeFormation(int formation, float speed)
    {
        for (var i = 0; i < playerTeam.Length; i++)
        {
            var positionInLeftHalf = zmzqFormationManager.getPositionInFormation(formation, i);
            playerTeam[i].goToPosition(positionInLeftHalf * new Vector2(direction, 1), speed);
        }
    }

    public void CountFlick(float strength)
    {
        if (strength > MaxPassStrength) shots++;
        else passes++;
    }

    /// <summary>Counts a shot on goal. If there are more shots on goal than shots by now, a pass is counted as a shot instead.</summary>
    public void CountShotOnGoal()
    {
        shotsOnGoal++;
        if (shotsOnGoal <= shots || passes == 0) return;
        shots++;
        passes--;
    }
}
