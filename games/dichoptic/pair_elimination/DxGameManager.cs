namespace Whale.Dichoptic.PairElimination;

/// <summary>Fills the pier with pairs of animals, which the child sends to the ship. Then the next ship comes.</summary>
public sealed class DxGameManager : Game
{
    const int GRID_COLUMNS = 6;
    const int GRID_ROWS = 6;
    const int AnimalCount = GRID_COLUMNS * GRID_ROWS;
    const float animalSize = 140;

    /// <summary>Distance between the tiles of neighbouring animals.</summary>
    const float padding = 30;

    public Node animalParent, victoryPanel;
    public Label levelText;
    public Ship ship;

    int currentLevel;
    int remainingAnimals;
    DxAnimal? selectedAnimal;

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        victoryPanel.Hide();
        Select(null);
        foreach (var animal in animalParent.Children) animal.Destroy();
    }

    protected override void Begin()
    {
        levelText.Text = $"第 {currentLevel} 关";
        ship.Arrive();
        GenerateAnimals();
    }

    void GenerateAnimals()
    {
        remainingAnimals = AnimalCount;
        // There are two animals of each type. Until they are shuffled, they stand side by side.
        var types = new int[AnimalCount];
        for (var i = 0; i < AnimalCount; i++) types[i] = i / 2;
        Random.Shuffle(types);
        for (var i = 0; i < AnimalCount; i++)
        {
            var position = PositionOf(column: i % GRID_COLUMNS, row: i / GRID_COLUMNS);
            var animal = new DxAnimal { animalType = types[i], Clicked = OnAnimalClicked };
            animalParent.AddElement(Drawing(animal, animalSize, animalSize)).At(position.X, position.Y);
            animal.Node.UniformScale = 0;
            animal.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(i * 0.02f);
        }
    }

    /// <summary>Returns a position on the pier, measured from its middle. The top row is row 0.</summary>
    static Vector2 PositionOf(int column, int row)
    {
        const float middleColumn = (GRID_COLUMNS - 1) / 2f;
        const float middleRow = (GRID_ROWS - 1) / 2f;
        return new Vector2(column - middleColumn, middleRow - row) * (animalSize + padding);
    }

    /// <summary>Lets the guide hand show the first pair of the game. The child has to find the others alone.</summary>
    protected override void OnUpdate()
    {
        var isFirstPair = currentLevel == 1 && remainingAnimals == AnimalCount;
        if (!isFirstPair) return;
        var nextAnimal = animalParent.GetAllInChildren<DxAnimal>().Find(IsNextToTap);
        if (nextAnimal) ShowGuideHand(nextAnimal);
    }

    /// <summary>Returns whether the animal forms a pair with the selected one. If none is selected, the child can tap any animal.</summary>
    bool IsNextToTap(DxAnimal animal)
    {
        if (!selectedAnimal) return true;
        return animal != selectedAnimal && animal.animalType == selectedAnimal.animalType;
    }

    /// <summary>Selects the animal, or sends a matching pair to the ship.</summary>
    void OnAnimalClicked(DxAnimal animal)
    {
        var firstAnimal = selectedAnimal;
        if (!firstAnimal)
        {
            Select(animal);
            Sound.Play(Sounds.Pop);
        }
        else if (animal == firstAnimal)
        {
            Select(null);
            Sound.Play(Sounds.Pop);
        }
        else if (animal.animalType == firstAnimal.animalType)
        {
            Select(null);
            SendToShip(firstAnimal, animal);
        }
        else
        {
            // The child can look for the second animal's partner next.
            Select(animal);
            firstAnimal.MarkWrong();
            animal.MarkWrong();
        }
    }

    void Select(DxAnimal? animal)
    {
        if (selectedAnimal) selectedAnimal.SetSelected(false);
        selectedAnimal = animal;
        if (animal) animal.SetSelected(true);
    }

    void SendToShip(DxAnimal firstAnimal, DxAnimal secondAnimal)
    {
        secondAnimal.MarkCorrect(); // One check mark is enough for the pair.
        ship.Board(firstAnimal, secondAnimal);
        remainingAnimals -= 2;
        // The ship leaves only when the last two animals have reached it.
        if (remainingAnimals == 0) End(CompleteLevel, Ship.BoardingSeconds);
    }

    /// <summary>Lets the ship leave. The next one comes with the next level.</summary>
    void CompleteLevel()
    {
        currentLevel++;
        Sound.Play(Sounds.Win);
        Celebrate();
        victoryPanel.Show();
        ship.Leave();
        After(1.5f, Play);
    }
}
