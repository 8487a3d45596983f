using Whale.Dichoptic.Tadpole;

namespace Whale.Tests.Games;

public class TadpoleTests
{
    static readonly Vector2 StartPosition = new(0, -2);

    readonly Play play = Play.Open(new TadpoleScene()).Tap("开始").Wait(0.7f);

    XxTadpoleController Tadpole => play.Get<XxTadpoleController>();
    List<XxFrogController> Frogs => play.World.FindAll<XxFrogController>();
    XxFrogController Mother => Frogs.Single(frog => frog.isMother);
    XxFrogController WrongFrog => Frogs.First(frog => !frog.isMother);
    bool HasFoundMother => play.Texts.Contains("找到妈妈了！");

    [Fact]
    public void A_child_brings_the_tadpole_to_its_mother_wherever_she_sits()
    {
        var child = new SimulatedChild(play);
        var motherXs = new HashSet<float>();
        for (var round = 0; round < 20; round++)
        {
            motherXs.Add(Mother.Node.Position2D.X);
            var seconds = child.Play(seconds: 10, () => child.Drag(Tadpole, Mother), until: () => HasFoundMother);
            Assert.InRange(seconds, 0.7f, 3);

            play.Wait(2.2f);
            Assert.False(HasFoundMother);
            Assert.Equal(StartPosition, Tadpole.Node.Position2D);
            Assert.Equal(3, Frogs.Count);
        }
        Assert.Equal([-4, 0, 4], motherXs.Order());
    }

    [Fact]
    public void A_child_who_looks_opens_all_flowers_and_random_frogs_hardly_any()
    {
        var dice = new Dice(1);
        var guessingChild = new SimulatedChild(play, delay: 0);
        var celebrationsByGuessing = StartTrial().Run(guessingChild, () => guessingChild.Drag(Tadpole, dice.Pick(Frogs)));

        var lookingChild = new SimulatedChild(play);
        var celebrationsByLooking = StartTrial().Run(lookingChild, () => DragToMother(lookingChild));
        Assert.InRange(celebrationsByLooking, 5, 20);
        Assert.InRange(celebrationsByGuessing, 0, celebrationsByLooking / 3);
    }

    [Fact]
    public void A_wrong_frog_sends_the_tadpole_back_and_the_same_drag_no_longer_moves_it()
    {
        var frogPosition = ScreenPositionOf(WrongFrog);
        var nearFrog = frogPosition - new Vector2(0, 50);
        play.Down(Tadpole).MoveTo(frogPosition).Wait(0.6f);
        play.MoveTo(nearFrog).Wait(0.6f); // The tadpole swims back, although the finger still moves.
        Assert.Equal(StartPosition, Tadpole.Node.Position2D);

        // The finger has never left the screen.
        play.MoveTo(frogPosition).Wait(0.1f).Up();
        Assert.Equal(StartPosition, Tadpole.Node.Position2D);
        Assert.False(HasFoundMother);
    }

    Vector2 ScreenPositionOf(XxFrogController frog) => play.World.Viewport.ScreenPositionOf(frog.Node);

    [Fact]
    public void The_tadpole_can_be_dragged_by_its_tail_to_its_mother()
    {
        var tailOffset = new Vector2(0, -150);
        var finger = play.World.Viewport.ScreenPositionOf(Tadpole.Node) + tailOffset;
        play.Down(finger).MoveTo(ScreenPositionOf(Mother) + tailOffset).Up();
        Assert.True(HasFoundMother);
    }

    /// <summary>The demo shows the tadpole in its mother's lap, so children lay it there.</summary>
    [Fact]
    public void A_tadpole_laid_anywhere_on_its_mother_or_her_leaf_finds_her_at_once()
    {
        Vector2[] offsetsFromMother = [new(0, -1.7f), new(-1.1f, -1.3f), new(1.1f, -1.3f), new(0, 1)];
        foreach (var offset in offsetsFromMother)
        {
            var goal = play.World.Viewport.WorldToScreen(new(Mother.Node.Position2D + offset, 0));
            play.Down(Tadpole).MoveTo(goal).Up();
            Assert.True(HasFoundMother, $"The tadpole lies at {offset} from its mother.");
            play.Wait(2.2f);
        }
    }

    /// <summary>Otherwise, a child would find the mother without looking, by visiting both gaps between the frogs.</summary>
    [Fact]
    public void A_tadpole_between_two_frogs_touches_neither()
    {
        foreach (var gapX in new[] { -2, 2 })
        {
            var gap = play.World.Viewport.WorldToScreen(new(gapX, 2, 0));
            play.Down(Tadpole).MoveTo(gap).Wait(0.1f).Up();
            Assert.False(HasFoundMother);
            Assert.Equal(gapX, Tadpole.Node.Position2D.X, tolerance: 0.1f); // A wrong frog would have sent the tadpole back.
        }
    }

    [Fact]
    public void A_flower_opens_only_halfway_after_a_mistake()
    {
        const float halfOpenScale = 0.65f;
        var flower = play.Get<Flowers>().All[0];
        BringTadpoleTo(WrongFrog);
        BringTadpoleTo(Mother);
        Assert.Equal(halfOpenScale, flower.UniformScale, 0.01f);

        play.Wait(2);
        BringTadpoleTo(Mother);
        Assert.Equal(1, flower.UniformScale, 0.01f);

        void BringTadpoleTo(XxFrogController frog)
        {
            play.Down(Tadpole).MoveTo(ScreenPositionOf(frog)).Wait(0.1f);
            play.Up().Wait(0.8f);
        }
    }

    [Fact]
    public void After_a_tap_on_the_mother_the_guide_hand_shows_how_to_drag_the_tadpole()
    {
        play.Tap(Mother).Wait(1);
        Assert.Equal(Tadpole.Node, play.Get<GuideHand>().Target);
        play.Tap(Mother).Wait(1);
        Assert.Equal(Tadpole.Node, play.Get<GuideHand>().Target);

        play.Tap(Tadpole).Wait(0.1f);
        Assert.Null(play.World.Find<GuideHand>());
    }

    [Fact]
    public void A_hint_can_give_the_mother_another_colour()
    {
        Assert.All(Frogs, frog => Assert.Equal(Color.White, LookOf(frog).Tint));
        foreach (var frog in Frogs)
        {
            frog.useVisualHint = true;
            frog.SitDown(LookOf(frog).Art!, frog.isMother);
        }
        Assert.Equal(new Color(0.5f, 1, 0.5f), LookOf(Mother).Tint);
        Assert.Equal(Color.White, LookOf(WrongFrog).Tint);

        static Picture LookOf(XxFrogController frog) => frog.Node.FindChild("Look")!.Get<Picture>()!;
    }

    [Fact]
    public void The_back_key_ends_the_celebration_for_good()
    {
        play.Down(Tadpole).MoveTo(ScreenPositionOf(Mother)).Up();
        Assert.True(HasFoundMother);
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(Frogs);
        Assert.Contains("开始", play.Texts);
    }

    /// <summary>
    /// A flower opens each time the tadpole has found its mother. When all flowers are open, the game celebrates with confetti. The trial
    /// adds up each rise of the score from 0 to 1, and so counts the celebrations.
    /// </summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: DragToMother, Score: () => play.World.FindNode("Confetti") ? 1 : 0);

    void DragToMother(SimulatedChild child)
    {
        if (!HasFoundMother) child.Drag(Tadpole, Mother);
    }
}
