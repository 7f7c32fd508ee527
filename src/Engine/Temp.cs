namespace Engine; class Temp;
