namespace Whale.Dichoptic.PairElimination;

/// <summary>Fills the pier with pairs of animals, which the child sends to the ship. Then the next ship comes.</summary>
public sealed class DxGameManager : Game
{
    const int GRID_COLUMNS = 6;
    const int GRID_ROWS = 6;
    const float animalSize = 140;
    const float padding = 30;

    public Node animalParent, victoryPanel;
    public Label levelText;
    public Ship ship;

    int currentLevel;
    int remainingAnimals;
    DxAnimal? selectedAnimal;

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
        remainingAnimals = GRID_COLUMNS * GRID_ROWS;
        int[] types = [.. Enumerable.Range(0, remainingAnimals).Select(animal => animal / 2 % Animals.All.Length)];
        Random.Shuffle(types);
        for (var i = 0; i < remainingAnimals; i++)
        {
            var position = new Vector2(i % GRID_COLUMNS - (GRID_COLUMNS - 1) / 2f, (GRID_ROWS - 1) / 2f - i / GRID_COLUMNS) * (animalSize + padding);
            var animal = new DxAnimal { animalType = types[i], Clicked = OnAnimalClicked };
            animalParent.AddElement(Drawing(animal, animalSize, animalSize)).At(position.X, position.Y);
            animal.Node.UniformScale = 0;
            animal.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(i * 0.02f);
        }
    }

    /// <summary>Selects the animal, or sends a matching pair to the ship.</summary>
    void OnAnimalClicked(DxAnimal animal)
    {
        var first = selectedAnimal;
        Select(animal == first ? null : animal);
        if (!first || animal == first) Sound.Play(Sounds.Pop);
        else if (animal.animalType == first.animalType) Take(first, animal);
        else
            foreach (var item in (ReadOnlySpan<DxAnimal>)[first, animal]) item.MarkWrong();
    }

    /// <summary>Lets the guide hand show the first pair of the game. The child has to find the others alone.</summary>
    protected override void OnUpdate()
    {
        if (currentLevel > 1 || remainingAnimals < GRID_COLUMNS * GRID_ROWS) return;
        ShowGuideHand(animalParent.GetAllInChildren<DxAnimal>().Find(animal => !animal.isSelected && (!selectedAnimal || animal.animalType == selectedAnimal.animalType)));
    }

    void Select(DxAnimal? animal)
    {
        if (selectedAnimal) selectedAnimal.SetSelected(false);
        selectedAnimal = animal;
        if (animal) animal.SetSelected(true);
    }

    void Take(DxAnimal animal, DxAnimal other)
    {
        Select(null);
        other.MarkCorrect();
        ship.Board(animal, other);
        remainingAnimals -= 2;
        if (remainingAnimals == 0) End(LeavePier, Ship.BoardingTime);
    }

    /// <summary>Ends the level. The ship leaves, and the next one comes.</summary>
    void LeavePier()
    {
        currentLevel++;
        Sound.Play(Sounds.Win);
        Celebrate();
        victoryPanel.Show();
        ship.Leave();
        After(1.5f, Play);
    }
}
