using Whale.TapGames.MoleTapping;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MoleTappingTests
{
    /// <summary>Seconds after which a new mole is up and can be hit.</summary>
    const float SecondsUntilUp = 0.4f;

    readonly Play play = Play.Open(new MoleTappingScene()).Tap("开始");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Hit, Score: () => Game.currentScore);

    MoGameManager Game => play.Get<MoGameManager>();
    List<MoMole> Moles => play.World.FindAll<MoMole>();

    [Fact]
    public void A_child_hits_many_moles_and_blind_taps_hit_few()
    {
        var looking = PlayMinute(Hit);
        var guessing = PlayMinute(child => child.TapBlindly());
        Assert.InRange(looking, 1500, 8000);
        Assert.InRange(guessing, 100, looking / 2);
    }

    [Fact]
    public void Tapping_all_holes_in_turn_hits_few() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "MoleTapping", againstBlindPlayer: "all objects in turn");

    [Fact]
    public void A_mole_counts_once_and_only_while_it_is_up()
    {
        var mole = Moles.Single();
        play.Tap(mole);
        Assert.Equal(0, Game.currentScore);

        play.Wait(SecondsUntilUp);
        LetNoMoreMolesAppear();
        play.Tap(mole);
        play.Tap(mole);
        var points = mole.IsSpecial ? 200 : 100;
        Assert.Equal(points, Game.currentScore);

        play.Wait(0.5f);
        Assert.False(mole, "The mole is still there.");
    }

    [Fact]
    public void A_mole_can_be_hit_while_another_finger_rests_on_the_display()
    {
        play.Wait(SecondsUntilUp);
        // There is no other mole yet, so this touch misses.
        var pointAboveMole = play.World.Pointer.ScreenPositionOf(Moles.Single().Node) + new Vector2(0, 600);
        play.Touch(1, pointAboveMole);
        play.Wait(3);

        play.Until(() => Moles.Exists(mole => mole.isClickable));
        play.Touch(2, Moles.Find(mole => mole.isClickable)!);
        Assert.InRange(Game.currentScore, 100, 200);
    }

    [Fact]
    public void At_most_three_moles_appear_at_once_each_in_its_own_hole()
    {
        for (var i = 0; i < 600; i++)
        {
            play.Wait(0.1f);
            Assert.InRange(Moles.Count, 0, 3);
            Assert.Distinct(Moles.Select(mole => mole.Node.Parent));
        }
    }

    void LetNoMoreMolesAppear()
    {
        Game.minSpawnInterval = 1000;
        Game.maxSpawnInterval = 1000;
    }

    void Hit(SimulatedChild child)
    {
        var visibleMole = Moles.Find(mole => mole.isClickable);
        if (visibleMole) child.Tap(visibleMole);
    }

    /// <summary>Plays for a minute, returns the score and starts the next round.</summary>
    int PlayMinute(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(60, () => act(child));
        var score = Game.currentScore;

        play.Tap(Key.Escape).Wait(1);
        Assert.Empty(Moles);
        play.Tap("开始");
        return score;
    }
}
