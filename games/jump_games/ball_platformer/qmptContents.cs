namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The levels, ordered by the time that a slow player needs. Each level is a row of sections, some of them new and some known from earlier
/// levels. <see cref="Level"/> explains the characters.
/// </summary>
public static class qmptContents
{
    const string Begin = """
        ..o.....
        ########
        """;

    const string Home = """
        .....D..
        ########
        """;

    const string Step = """
        .....####
        #########
        """;

    const string Down = """
        ####.....
        #########
        """;

    const string Cliff = """
        ####......
        ####......
        ##########
        """;

    const string Gap = """
        #####..#####
        """;

    /// <summary>
    /// The first gap that a child meets. It is closer to the start than <see cref="Gap"/>, so that the jump button doesn't hide any of it.
    /// </summary>
    const string FirstGap = """
        ###..#######
        """;

    const string Spikes = """
        .....x.....
        ###########
        """;

    /// <summary>A cave with spikes on its ceiling. Only a ball that doesn't jump gets through.</summary>
    const string Cave = """
        ..############..
        ..xxxxxxxxxxxx..
        ................
        ................
        ################
        """;

    const string TwoSpikes = """
        .....xx.....
        ############
        """;

    const string Spring = """
        .........#####
        .........#####
        .........#####
        ........^#####
        ##############
        """;

    /// <summary>
    /// The button that opens the door. This section is always the last one, so that a child who jumps over the button sees it next to the
    /// closed door.
    /// </summary>
    const string Button = """
        ....b.....
        ##########
        """;

    /// <summary>
    /// A low passage. The mushroom in front of it shrinks the ball for a while. If the ball grows too early, it can wait there until the
    /// mushroom returns.
    /// </summary>
    const string Tunnel = """
        .......########....
        .......########....
        ......s............
        ###################
        """;

    const string Feather = """
        ...........####.....
        ...........####.....
        ...........####.....
        ..........j####.....
        ####################
        """;

    const string Gate = """
        ..........|.....
        ..........|.....
        ....g.....|.....
        ################
        """;

    const string Creeper = """
        .......H......
        .......H######
        .......H######
        .......H######
        .......H######
        ##############
        """;

    const string Saw = """
        .....X.....
        ...........
        ...........
        ###########
        """;

    const string Lift = """
        #######===......######
        #######.........######
        """;

    const string Dash = """
        ...v.............
        #######.....#####
        """;

    const string Bomb = """
        ......i......
        #############
        """;

    public static readonly IReadOnlyList<Level> m_Levels =
    [
        Row(Step, Down),
        Row(FirstGap, Step, Down),
        Row(Step, Spikes, Cave, Down),
        Row(Tunnel, Step, Gap, Cave, Down),
        Row(Gate, Cave, Step, TwoSpikes, Cave, Down),
        Row(Step, Gap, Cave, Down, Spikes, Button),
        Row(Cave, Spring, Spikes, Cliff, Cliff),
        Row(Tunnel, Cave, Step, Spikes, Cave, Down, Button),
        Row(Step, Saw, Gap, Saw, Down),
        Row(Spikes, Creeper, Cave, Cliff, Gap, Cliff),
        Row(Spikes, Creeper, Saw, Cave, Cliff, Feather, Cliff),
        Row(Cave, Spikes, Step, Down, Dash),
        Row(Spikes, Step, Cave, TwoSpikes, Down),
        Row(Lift, Step, Saw, Feather, TwoSpikes, Down),
        Row(Spikes, Spring, TwoSpikes, Cliff, Saw, Cliff),
        Row(Lift, Spikes, Step, Saw, Down),
        Row(Step, Cave, Feather, Spikes, Gap, Down),
        Row(Gate, Bomb, Step, Spikes, Bomb, Down, Gap),
        Row(TwoSpikes, Spring, Saw, Cliff, Cliff, Dash, Button),
        Row(Bomb, Step, Cave, Gap, Bomb, Down),
    ];

    static Level Row(params ReadOnlySpan<string> sections) => new(Level.Join([Begin, .. sections, Home]));
}
