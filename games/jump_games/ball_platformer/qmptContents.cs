namespace Whale.Jumps.BallPlatformer;

/// <summary>
/// The maps of all levels, ordered by the time that a slow player needs. Each map consists of several sections side by side.
/// <see cref="LevelMap"/> explains the symbols in the maps. The door at the end is open, unless the level has a <see cref="Button"/>.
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

    /// <summary>The first gap in the ground. It is far enough to the left that the jump button doesn't cover it.</summary>
    const string FirstGap = """
        ###..#######
        """;

    const string Spikes = """
        .....x.....
        ###########
        """;

    /// <summary>A cave with spikes on its ceiling. The ball has to roll through it without jumping.</summary>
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
    /// The button that opens the door. It is always in the last section, so that a child who jumps over it sees it next to the closed door.
    /// </summary>
    const string Button = """
        ....b.....
        ##########
        """;

    /// <summary>A low passage, and a mushroom that makes the ball small enough for the passage.</summary>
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

    /// <summary>A high ledge, and a balloon that makes the ball larger. A larger ball gets over the edge more easily.</summary>
    const string Balloon = """
        ...........####.....
        ...........####.....
        ......G....####.....
        ####################
        """;

    /// <summary>A gate, and the button that raises it while the ball lies there.</summary>
    const string Gate = """
        ..........|.....
        ..........|.....
        ....g.....|.....
        ################
        """;

    const string Vine = """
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

    public static readonly IReadOnlyList<LevelMap> m_Levels =
    [
        Level(Step, Down),
        Level(FirstGap, Step, Down),
        Level(Step, Spikes, Cave, Down),
        Level(Tunnel, Step, Gap, Cave, Down),
        Level(Gate, Cave, Step, TwoSpikes, Cave, Down),
        Level(Step, Gap, Cave, Down, Spikes, Button),
        Level(Cave, Spring, Spikes, Cliff, Cliff),
        Level(Tunnel, Cave, Step, Spikes, Cave, Down, Button),
        Level(Step, Saw, Gap, Saw, Down),
        Level(Spikes, Vine, Cave, Cliff, Gap, Cliff),
        Level(Spikes, Vine, Saw, Cave, Cliff, Feather, Cliff),
        Level(Cave, Spikes, Step, Down, Dash),
        Level(Spikes, Cave, TwoSpikes, Balloon),
        Level(Lift, Step, Saw, Feather, TwoSpikes, Down),
        Level(Spikes, Spring, TwoSpikes, Cliff, Saw, Cliff),
        Level(Lift, Spikes, Step, Saw, Down),
        Level(Step, Cave, Feather, Spikes, Gap, Down),
        Level(Gate, Bomb, Step, Spikes, Bomb, Down, Gap),
        Level(TwoSpikes, Spring, Saw, Cliff, Cliff, Dash, Button),
        Level(Bomb, Step, Cave, Gap, Bomb, Down),
    ];

    /// <summary>Puts sections between the start and the door. The ground of each section continues where the previous one ends.</summary>
    static LevelMap Level(params ReadOnlySpan<string> sections) => new(LevelMap.Join([Begin, .. sections, Home]));
}
