namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Lets a player choose a team and a formation. It also shows the strengths of the team.</summary>
public sealed class TeamSelector : Component
{
    /// <summary>Highest value on the bars that show the strengths of a team.</summary>
    const float barScaleDivider = 10;

    public Label caption;
    public Picture flag, formationPicture;
    public Bar powerBar, timeBar, aimBar;
    public Button teamNext, teamPrevious, formationNext, formationPrevious;

    /// <summary>0 for the player whose team attacks to the right, 1 for the other one.</summary>
    public required int side;
    public int team, formation;

    protected override void OnStart()
    {
        teamNext.OnClick(() => Show(team + 1, formation));
        teamPrevious.OnClick(() => Show(team - 1, formation));
        formationNext.OnClick(() => Show(team, formation + 1));
        formationPrevious.OnClick(() => Show(team, formation - 1));
        Show(team, formation);
    }

    void Show(int newTeam, int newFormation)
    {
        team = (newTeam + Props.Flags.Length) % Props.Flags.Length;
        formation = (newFormation + zmzqFormationManager.formations) % zmzqFormationManager.formations;
        (flag.Art, formationPicture.Art) = (Props.Flags[team], Props.Formations[side][formation]);
        var settings = zmzqTeamsManager.getTeamSettings(team);
        (powerBar.Fraction, timeBar.Fraction, aimBar.Fraction) = (settings.Power / barScaleDivider, settings.Time / barScaleDivider, settings.Aim / barScaleDivider);
    }
}
