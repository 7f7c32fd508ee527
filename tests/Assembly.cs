// the stage, its clock and the managers are one for the whole program
[assembly: CollectionBehavior(DisableTestParallelization = true)]
